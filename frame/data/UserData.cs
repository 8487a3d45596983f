using System.Globalization;

namespace Whale.Frame;

/// <summary>
/// The signed-in child's account, as the server sends it. It is only stored in encrypted form, because it contains a password and a
/// token.
/// </summary>
public sealed class UserData
{
    public int id;
    public string Username = "";
    public string Phone = "";
    public int age;
    public string password = "";
    public int status;
    public string Token = "";
    public string CreatedAtStr = "";
    public int Level;
    public int Experience;

    /// <summary>Minutes of training per day that earn the reward.</summary>
    public int DailyTrainingMinutes { get; set => field = TrTimeUtil.MinutesOfDay(value); }

    public PanelSetting[]? PanelSettings;

    /// <summary>
    /// Returns the creation time of the account, or <see cref="DateTime.MinValue"/> if it is unknown. A time in the future counts as
    /// unknown, because the computer's clock was wrong when the account was created.
    /// </summary>
    public DateTime GetCreatedTime()
    {
        var isDate = DateTime.TryParse(CreatedAtStr, CultureInfo.InvariantCulture, out var created);
        return isDate && created <= TrTimeUtil.GetBeijingTime() ? created : DateTime.MinValue;
    }

    /// <summary>Whether the creation time is known. Times before 2020 count as unknown too.</summary>
    public bool HasCreatedTime => GetCreatedTime().Year >= 2020;
}
