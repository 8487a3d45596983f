namespace Whale.Frame;

/// <summary>The server's settings for one of the seven training panels, with the minutes used today.</summary>
public sealed class PanelSetting
{
    public string PanelKey = "";

    /// <summary>Minutes that the panel may be played per day. At 0 it is disabled.</summary>
    public int DailyMinutes { get; set => field = TrTimeUtil.MinutesOfDay(value); }

    public int UsedMinutes;
    public int RemainingMinutes { get; set => field = TrTimeUtil.MinutesOfDay(value); }

    /// <summary>"all", or "weekly_random" to show <see cref="SceneCount"/> random games that change every week.</summary>
    public string SceneMode = "";

    public int SceneCount;

    public bool IsEnabled => DailyMinutes > 0;
    public bool IsWeeklyRandomMode => SceneMode == "weekly_random";
}
