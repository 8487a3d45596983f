using System.Globalization;

namespace Whale.Frame;

/// <summary>
/// The signed-in child's account, as the server sends it. The fields have the same names as in the server's answer, with the same small and
/// capital letters. The account is only stored in encrypted form, because it contains a password and a token.
/// </summary>
public sealed class UserData
{
    public int id;
    public string Username = "";
    public string Phone = "";
    public int age;
    public string password = "";

    /// <summary>Status of the account. The app only stores it, so its values have a meaning only for the server.</summary>
    public int status;

    public string Token = "";
    public string CreatedAtStr = "";
    public int Level;
    public int Experience;

    /// <summary>Minutes of training per day that earn the reward.</summary>
    public int DailyTrainingMinutes { get; set => field = TrTimeUtil.ClampDailyMinutes(value); }

    public PanelSetting[]? PanelSettings;

    /// <summary>
    /// Returns the creation time of the account. If it isn't a date, or is in the future because the computer's clock was wrong, returns
    /// <see cref="DateTime.MinValue"/>.
    /// </summary>
    public DateTime GetCreatedTime()
    {
        var isDate = DateTime.TryParse(CreatedAtStr, CultureInfo.InvariantCulture, out var created);
        return isDate && created <= TrTimeUtil.GetBeijingTime() ? created : DateTime.MinValue;
    }

    /// <summary>Whether <see cref="GetCreatedTime"/> returns a real time. A year before 2020 is only a server's placeholder.</summary>
    public bool HasCreatedTime => GetCreatedTime().Year >= 2020;
}
