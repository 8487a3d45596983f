namespace Whale.Frame;

/// <summary>A game that is being played. It is noted down every few seconds, so that a kill costs no more than those.</summary>
sealed class TrainingSession
{
    public int UserId;
    public string ProjectName = "";
    public string TrainingType = "";

    /// <summary>The day in Beijing on which it was last played.</summary>
    public string Day = "";

    public double Seconds;

    /// <summary>The panel whose time is being spent, if one's is, and how much of it was.</summary>
    public string PanelKey = "";

    public double PanelSeconds;
}
