namespace Whale.Frame;

/// <summary>What the server allows for one of the seven panels, and what it knows of today.</summary>
public sealed class PanelSetting
{
    public string PanelKey = "";

    /// <summary>The day's budget; a panel without one is switched off.</summary>
    public int DailyMinutes { get; set => field = TrTimeUtil.MinutesOfDay(value); }

    public int UsedMinutes;
    public int RemainingMinutes { get; set => field = TrTimeUtil.MinutesOfDay(value); }

    /// <summary>"all", or "weekly_random" for a choice of <see cref="SceneCount"/> games that changes every week.</summary>
    public string SceneMode = "";

    public int SceneCount;

    public bool IsEnabled => DailyMinutes > 0;
    public bool IsWeeklyRandomMode => SceneMode == "weekly_random";
}
