namespace Whale.Shooters.RivalShooter;

/// <summary>Counts the child's points. The child tries to overtake one rival after another.</summary>
public sealed class FjGameManager : Game
{
    /// <summary>Names and faces of the rivals.</summary>
    static readonly (string Name, Art Face)[] Rivals =
    [
        ("小明", Art.Emoji("boy")), ("大壮", Art.Emoji("bear")), ("阿凡", Art.Emoji("fox")), ("宇航员", Art.Emoji("astronaut")),
        ("星际战士", Art.Emoji("lion")), ("幽影", Art.Emoji("ghost")), ("银河", Art.Emoji("unicorn")), ("星球小队", Art.Emoji("frog")),
        ("光速", Art.Emoji("owl")), ("星际猎", Art.Emoji("wolf")), ("钢铁牛仔", Art.Emoji("robot")),
    ];

    public Node overPanel;
    public Label scoreText, rivalText, finalText;
    public RaceTrack track;
    public FjPlayerController playerController;
    public FjEnemySpawner spawner;

    (string Name, Art Face) currentRival;
    int currentScore, currentRivalScore, lead, passed;

    protected override void ResetRound()
    {
        spawner.StopSpawning();
        foreach (var node in Node.Children) node.Destroy();
        (currentScore, passed) = (0, 0);
        playerController.ResetPlayer();
    }

    protected override void Begin()
    {
        GenerateNewRival();
        UpdateUI();
        spawner.StartSpawning();
    }

    /// <summary>Ends the round before the child leaves the game, so that the child sees the result.</summary>
    protected override void GoBack() => GameOver();

    void GenerateNewRival()
    {
        (currentRival, lead) = (Random.Pick(Rivals), Random.Range(50, 150));
        currentRivalScore = currentScore + lead;
    }

    /// <summary>
    /// Shows the scores of the child and the rival. A rival who has just been overtaken stays visible until the next point.
    /// </summary>
    void UpdateUI()
    {
        scoreText.Text = $"分数: {currentScore}";
        rivalText.Text = $"上一名：{currentRival.Name} {currentRivalScore - currentScore}分";
        track.Show(currentRival.Face, currentRivalScore - currentScore, lead);
    }

    public void AddScore(int points)
    {
        if (!IsPlaying) return;
        currentScore += points;
        UpdateUI();
        playerController.UpgradePlayer(currentScore switch { >= 150 => 4, >= 50 => 3, >= 15 => 2, _ => 1 });
        if (currentScore < currentRivalScore) return;
        passed++;
        playerController.ShowFloatingText($"超过{currentRival.Name}啦！");
        Sound.Play(Sounds.Win);
        Celebrate();
        GenerateNewRival();
    }

    public void GameOver()
    {
        finalText.Text = passed > 0 ? $"得了{currentScore}分，超过了{passed}个小伙伴！" : $"得了{currentScore}分";
        if (!IsPlaying) return;
        LoseUnlessRecord(overPanel, victim: playerController);
        spawner.StopSpawning();
        playerController.Vanish();
    }
}
