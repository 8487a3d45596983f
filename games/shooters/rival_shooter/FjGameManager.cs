namespace Whale.Shooters.RivalShooter;

/// <summary>A round: it counts the points and always has a rival who is a little ahead. All that flies is below its node.</summary>
public sealed class FjGameManager : Component
{
    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.3f;

    /// <summary>Their names and faces.</summary>
    static readonly (string Name, Art Face)[] Rivals =
    [
        ("小明", Art.Icon("boy")), ("大壮", Art.Icon("bear")), ("阿凡", Art.Icon("fox")), ("宇航员", Art.Icon("astronaut")),
        ("星际战士", Art.Icon("lion")), ("幽影", Art.Icon("ghost")), ("银河", Art.Icon("unicorn")), ("星球小队", Art.Icon("frog")),
        ("光速", Art.Icon("owl")), ("星际猎", Art.Icon("wolf")), ("钢铁牛仔", Art.Icon("robot")),
    ];

    public Node? startPanel, gamePanel, overPanel;
    public Button? startButton, restartButton;
    public Label? scoreText, rivalText, finalText;
    public RaceTrack? track;
    public required FjPlayerController playerController;

    string currentRivalName = "";
    int currentScore, currentRivalScore, passed;

    public bool isGameOver { get; private set; } = true;

    protected override void OnStart()
    {
        startButton.OnClick(RestartGame);
        restartButton.OnClick(RestartGame);
    }

    void RestartGame()
    {
        CancelAll();
        foreach (var thing in Node.Children) thing.Destroy();
        (isGameOver, currentScore, passed) = (false, 0, 0);
        GenerateNewRival();
        UpdateUI();
        playerController.ResetPlayer();
        Node.Get<FjEnemySpawner>()!.StartSpawning();
        gamePanel.Open(back: GameOver);
    }

    /// <summary>The first one can be passed within a round or two, later ones are further ahead.</summary>
    void GenerateNewRival()
    {
        var (name, face) = Random.Pick(Rivals);
        (currentRivalName, currentRivalScore) = (name, currentScore + Random.Range(50, Math.Min(60 + 30 * passed, 150)));
        if (track) track.Begin(face);
    }

    /// <summary>A rival who has just been passed stays on the board until the next point.</summary>
    void UpdateUI()
    {
        scoreText.SetText($"分数: {currentScore}");
        rivalText.SetText($"上一名：{currentRivalName} {currentRivalScore - currentScore}分");
        if (track) track.Missing = currentRivalScore - currentScore;
    }

    public void AddScore(int points)
    {
        if (isGameOver) return;
        currentScore += points;
        UpdateUI();
        playerController.UpgradePlayer(currentScore switch { >= 150 => 4, >= 50 => 3, >= 15 => 2, _ => 1 });
        if (currentScore < currentRivalScore) return;
        passed++;
        playerController.Say($"超过{currentRivalName}啦！");
        Sound.Play(Sounds.Win);
        Celebrate();
        GenerateNewRival();
    }

    public void GameOver()
    {
        if (isGameOver) return;
        isGameOver = true;
        Node.Get<FjEnemySpawner>()!.StopSpawning();
        playerController.Vanish();
        Sound.Play(Sounds.Lose);
        After(Farewell, () =>
        {
            finalText.SetText(passed > 0 ? $"得了{currentScore}分，超过了{passed}个小伙伴！" : $"得了{currentScore}分");
            overPanel.Open();
        });
    }
}
