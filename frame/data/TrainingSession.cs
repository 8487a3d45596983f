namespace Whale.Frame;

/// <summary>A game that is being played. It is saved every few seconds, so that only these are lost if the app is killed.</summary>
sealed class TrainingSession
{
    public int UserId;
    public string ProjectName = "";
    public string TrainingType = "";

    /// <summary>Day in Beijing on which the game was last played.</summary>
    public string Day = "";

    public double Seconds;

    /// <summary>The panel whose daily time the game uses, or empty. <see cref="PanelSeconds"/> is how much it has used.</summary>
    public string PanelKey = "";

    public double PanelSeconds;
}
