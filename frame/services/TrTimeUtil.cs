using System.Globalization;

namespace Whale.Frame;

/// <summary>Dates and times for the training records. Days are in Beijing time, wherever the computer is.</summary>
public static class TrTimeUtil
{
    /// <summary>The year in which the app was first released.</summary>
    const string FirstYear = "2026";

    static readonly TimeSpan BeijingOffset = TimeSpan.FromHours(8);

    static TimeProvider Clock => World.Current?.Clock ?? TimeProvider.System;

    public static DateTime GetBeijingTime() => ToBeijingTime(Clock.GetUtcNow());
    public static DateTime GetBeijingDate() => GetBeijingTime().Date;
    public static DateTime ToBeijingTime(DateTimeOffset time) => time.ToOffset(BeijingOffset).DateTime;

    /// <summary>Returns today's date in Beijing time, such as "2025-03-01".</summary>
    public static string GetBeijingDateText() => DateText(GetBeijingTime());

    /// <summary>
    /// Returns whether a date such as "2025-03-01" can be right. If the clock's battery is empty, many computers start in a year before the
    /// app existed.
    /// </summary>
    internal static bool IsPossible(string date) => string.CompareOrdinal(date, FirstYear) >= 0;

    public static DateTime GetLocalTime() => Clock.GetLocalNow().DateTime;

    /// <summary>Returns the Unix time in milliseconds.</summary>
    public static long GetTimestamp() => Clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Limits a number of minutes per day to the range from 0 to 24 hours.</summary>
    public static int ClampDailyMinutes(double minutes)
    {
        const int wholeDay = 24 * 60;
        return (int)Math.Clamp(minutes, 0, wholeDay);
    }

    /// <summary>Formats a date like "2025-03-01".</summary>
    public static string DateText(DateTime date) => date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}
