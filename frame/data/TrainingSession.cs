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

    /// <summary>Category whose daily time the game uses, or empty.</summary>
    public string PanelKey = "";

    public double PanelSeconds;
}
