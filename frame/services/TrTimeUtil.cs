using System.Globalization;

namespace Whale.Frame;

/// <summary>The frame's calendar. A day of training is a day in Beijing, wherever the computer is.</summary>
public static class TrTimeUtil
{
    static readonly TimeSpan BeijingOffset = TimeSpan.FromHours(8);

    static TimeProvider Clock => World.Current?.Clock ?? TimeProvider.System;

    public static DateTime GetBeijingTime() => ToBeijingTime(Clock.GetUtcNow());
    public static DateTime GetBeijingDate() => GetBeijingTime().Date;
    public static DateTime ToBeijingTime(DateTimeOffset time) => time.ToOffset(BeijingOffset).DateTime;

    /// <summary>Today in Beijing as it is stored and sent.</summary>
    public static string GetBeijingDay() => Day(GetBeijingTime());

    public static DateTime GetLocalTime() => Clock.GetLocalNow().DateTime;

    /// <summary>Unix time in milliseconds.</summary>
    public static long GetTimestamp() => Clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>As many minutes as were said, whoever said it, but no more than a day has.</summary>
    public static int MinutesOfDay(double minutes) => (int)Math.Clamp(minutes, 0, 24 * 60);

    /// <summary>A date as "2025-03-01".</summary>
    public static string Day(DateTime date) => date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);
}
