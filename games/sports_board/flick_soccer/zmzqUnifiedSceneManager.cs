namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Starts and ends the matches. Each match gets new objects, which are destroyed when the player leaves it.</summary>
public sealed class zmzqUnifiedSceneManager : Game
{
    /// <summary>Seconds between the final whistle and the result page.</summary>
    const float SummaryDelay = 1.5f;

    // The pages that other classes open.
    public Node menuPanel;
    public Node configPanel;
    public Node leaguesPanel;
    public Node tournamentPanel;

    public zmzqGameSummaryManager summary;

    Node? match;

    /// <summary>The background of the menus. It is hidden during a match, because the field covers it.</summary>
    Node Meadow => World.Find<Backdrop>(includeHidden: true)!.Node;

    protected override bool ResumesWithBackKey => true;

    protected override void ResetRound()
    {
        if (match) match.Destroy();
        Meadow.Show();
    }

    protected override void Begin()
    {
        Meadow.Hide();
        var rules = MatchRules.Chosen(Settings);
        match = MatchObjects.Match(rules).Instantiate(World.SceneRoot);
    }

    /// <summary>Silences the stadium while the match is paused.</summary>
    protected override void OnUpdate() => Sound.IsMuted = PausePanel!.IsOpen();

    public void EndMatch(zmzqPlayerAI[] teams) => End(() => summary.showSummary(teams), SummaryDelay);
}
