namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Leads from the choices into a match and out of it. A match is made anew each time, and is gone when it is left.</summary>
public sealed class zmzqUnifiedSceneManager : Game
{
    /// <summary>Seconds from the last whistle to what comes then.</summary>
    const float SummaryDelay = 1.5f;

    public Node menuPanel, configPanel, leaguesPanel, tournamentPanel;
    public zmzqGameSummaryManager summary;

    Node? match;

    /// <summary>The match covers it.</summary>
    Node Meadow => World.Find<Backdrop>(hidden: true)!.Node;

    protected override void ResetRound()
    {
        if (match) match.Destroy();
        Meadow.Show();
    }

    protected override void Begin()
    {
        Meadow.Hide();
        match = MatchObjects.Match(MatchRules.Chosen(Settings)).Instantiate(World.SceneRoot);
    }

    public void EndMatch(zmzqPlayerAI[] teams) => End(() => summary.showSummary(teams), SummaryDelay);
}
