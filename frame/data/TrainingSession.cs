namespace Whale.Frame;

/// <summary>Training time in the current game. It is saved every few seconds, so that a crash loses almost none of it.</summary>
sealed class TrainingSession
{
    public int UserId;

    /// <summary>Title of the game.</summary>
    public string ProjectName = "";

    /// <summary>Title of the game's category.</summary>
    public string TrainingType = "";

    /// <summary>Date on which the game was last played, in Beijing time.</summary>
    public string Day = "";

    public double Seconds;

    /// <summary>Key of the category whose daily time limit applies to this game, or empty.</summary>
    public string PanelKey = "";

    /// <summary>Seconds that count against this time limit. The game can continue after the category's time has run out.</summary>
    public double PanelSeconds;
}
