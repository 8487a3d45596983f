namespace Whale.Frame;

/// <summary>The server's settings for one of the seven training categories, with the minutes used today.</summary>
public sealed class PanelSetting
{
    public string PanelKey = "";

    /// <summary>Minutes per day that the category may be played. At 0 it is disabled.</summary>
    public int DailyMinutes { get; set => field = TrTimeUtil.ClampDailyMinutes(value); }

    public int UsedMinutes;
    public int RemainingMinutes { get; set => field = TrTimeUtil.ClampDailyMinutes(value); }

    /// <summary>"all", or "weekly_random" to show <see cref="SceneCount"/> random games that change every week.</summary>
    public string SceneMode = "";

    public int SceneCount;

    public bool IsEnabled => DailyMinutes > 0;
    public bool IsWeeklyRandomMode => SceneMode == "weekly_random";
}
