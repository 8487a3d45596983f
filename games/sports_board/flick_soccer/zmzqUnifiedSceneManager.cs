namespace Whale.SportsBoard.FlickSoccer;

/// <summary>Starts and ends the matches. Each match gets new objects, which are destroyed when the player leaves it.</summary>
public sealed class zmzqUnifiedSceneManager : Game
{
    /// <summary>Seconds between the final whistle and the result page.</summary>
    const float SummaryDelay = 1.5f;

    /// <summary>Seconds for each turn. Each team gets 3 to 10 more seconds, depending on its country.</summary>
    public float baseShootTime = 15;

    /// <summary>The match ends when a team has more goals than this, unless it is a penalty shoot-out.</summary>
    public int goalLimit = 10;

    /// <summary>
    /// Strength of the computer's flicks. Penalty kicks have 0.9 of this strength, flicks in a quick match a quarter, and all others half.
    /// </summary>
    public float shootPower = 40;

    /// <summary>
    /// The computer's thinking time before each flick in a quick match, in seconds. The long wait gives slow children a chance.
    /// </summary>
    public float forcedCrazyMoveDelay = 2;

    /// <summary>A ball that comes this close to the centre of the goal counts as a shot on goal.</summary>
    public float threshold = 8;

    /// <summary>Seconds until the computer's goalkeeper begins to move in a penalty shoot-out.</summary>
    public float startDelay = 3;

    /// <summary>In a penalty shoot-out, the computer's goalkeeper moves to the other half of the goal this many times per second.</summary>
    public float moveSpeed = 1.2f;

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
        var rules = MatchRules.Chosen(Settings, shootPower);
        match = MatchObjects.Match(rules).Instantiate(World.SceneRoot);
    }

    /// <summary>Silences the stadium while the match is paused.</summary>
    protected override void OnUpdate() => Sound.IsMuted = PausePanel!.IsOpen();

    public void EndMatch(zmzqPlayerAI[] teams) => End(() => summary.showSummary(teams), SummaryDelay);
}
