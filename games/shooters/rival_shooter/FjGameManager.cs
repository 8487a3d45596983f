namespace Whale.Shooters.RivalShooter;

/// <summary>Counts the child's points. The child tries to overtake one rival after another.</summary>
public sealed class FjGameManager : Game
{
    /// <summary>Names and faces of the rivals.</summary>
    static readonly (string Name, Art Face)[] Rivals =
    [
        ("小明", Art.Emoji("boy")),
        ("大壮", Art.Emoji("bear")),
        ("阿凡", Art.Emoji("fox")),
        ("宇航员", Art.Emoji("astronaut")),
        ("星际战士", Art.Emoji("lion")),
        ("幽影", Art.Emoji("ghost")),
        ("银河", Art.Emoji("unicorn")),
        ("星球小队", Art.Emoji("frog")),
        ("光速", Art.Emoji("owl")),
        ("星际猎", Art.Emoji("wolf")),
        ("钢铁牛仔", Art.Emoji("robot")),
    ];

    public Node overPanel;
    public Label scoreText, rivalText, finalText;
    public RaceTrack track;
    public FjPlayerController playerController;
    public FjEnemySpawner spawner;

    (string Name, Art Face) currentRival;

    int currentScore;

    /// <summary>The child overtakes the rival at this score.</summary>
    int currentRivalScore;

    /// <summary>Number of points by which the rival was ahead at first.</summary>
    int initialLead;

    /// <summary>Number of rivals that the child has overtaken.</summary>
    int overtakenCount;

    protected override void ResetRound()
    {
        spawner.StopSpawning();
        foreach (var node in Node.Children) node.Destroy();
        currentScore = 0;
        overtakenCount = 0;
        playerController.ResetPlayer();
    }

    protected override void Begin()
    {
        GenerateNewRival();
        UpdateUI();
        spawner.StartSpawning();
    }

    void GenerateNewRival()
    {
        currentRival = Random.Pick(Rivals);
        initialLead = Random.Range(50, 150);
        currentRivalScore = currentScore + initialLead;
    }

    /// <summary>Shows the child's score, and how far the rival is ahead.</summary>
    void UpdateUI()
    {
        var lead = currentRivalScore - currentScore;
        scoreText.Text = $"分数: {currentScore}";
        rivalText.Text = $"上一名：{currentRival.Name} {lead}分";
        track.Show(currentRival.Face, lead, initialLead);
    }

    public void AddScore(int points)
    {
        if (!IsPlaying) return;
        currentScore += points;
        UpdateUI();
        var shipLevel = currentScore switch
        {
            >= 150 => 4,
            >= 50 => 3,
            >= 15 => 2,
            _ => 1,
        };
        playerController.UpgradePlayer(shipLevel);
        if (currentScore >= currentRivalScore) Overtake();
    }

    /// <summary>
    /// Celebrates that the child has overtaken the rival, and chooses the next one. The old rival stays visible until the next point.
    /// </summary>
    void Overtake()
    {
        overtakenCount++;
        playerController.ShowFloatingText($"超过{currentRival.Name}啦！");
        Sound.Play(Sounds.Win);
        Celebrate();
        GenerateNewRival();
    }

    /// <summary>Ends the round, so that the child sees the result. Going back again leaves the result page.</summary>
    protected override void GoBack() => GameOver();

    public void GameOver()
    {
        if (!IsPlaying) return;
        var scoreResult = $"得了{currentScore}分";
        finalText.Text = overtakenCount > 0 ? $"{scoreResult}，超过了{overtakenCount}个小伙伴！" : scoreResult;
        Lose(overPanel, closeUpOf: playerController);
        spawner.StopSpawning();
        playerController.Vanish();
    }
}
