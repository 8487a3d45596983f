using System.Globalization;

namespace Whale.Frame;

/// <summary>The signed-in child, as the server tells it. It holds a password and a token: it is stored among the secrets only.</summary>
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

    /// <summary>How much training earns the day's reward.</summary>
    public int DailyTrainingMinutes { get; set => field = TrTimeUtil.MinutesOfDay(value); }

    public PanelSetting[]? PanelSettings;

    /// <summary>When the account was made; the earliest of all dates when nobody knows.</summary>
    public DateTime GetCreatedTime() =>
        DateTime.TryParse(CreatedAtStr, CultureInfo.InvariantCulture, out var created) ? created : DateTime.MinValue;
}
