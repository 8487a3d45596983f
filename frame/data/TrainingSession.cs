namespace Whale.Frame;

/// <summary>A game that is being played. It is saved every few seconds, so that it can be recorded after a crash.</summary>
sealed class TrainingSession
{
    public int UserId;
    public string ProjectName = "";
    public string TrainingType = "";

    /// <summary>Day in Beijing on which the game was last played.</summary>
    public string Day = "";

    public double Seconds;

    /// <summary>Key of the category whose daily time the game uses, or empty. <see cref="PanelSeconds"/> is the time used.</summary>
    public string PanelKey = "";

    public double PanelSeconds;
}
