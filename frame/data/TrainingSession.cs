namespace Whale.Frame;

/// <summary>A game that is being played. It is noted down every few seconds, so that a kill costs no more than those.</summary>
sealed class TrainingSession
{
    public int UserId;
    public string ProjectName = "";
    public string TrainingType = "";

    /// <summary>The day in Beijing on which it was last played.</summary>
    public string Day = "";

    public int Seconds;

    /// <summary>The panel whose budget pays for it, if one does, and for how many of the seconds.</summary>
    public string PanelKey = "";

    public int PanelSeconds;
}
