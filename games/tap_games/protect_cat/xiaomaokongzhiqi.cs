namespace Whale.TapGames.ProtectCat;

/// <summary>
/// Runs the rounds. Each round gets harder with time, and ends when something falls on the cat. The name of the class means "kitten
/// controller".
/// </summary>
public sealed class xiaomaokongzhiqi : Game
{
    const string BestScoreSetting = "BestScore";

    /// <summary>Seconds for which the cat's message is visible.</summary>
    const float MessageSeconds = 2;

    /// <summary>Value of <see cref="gameTime"/> at which the cat shows its first message.</summary>
    const float FirstMessageTime = 10;

    /// <summary>
    /// Horizontal position of the first fruit. It hangs above the cat's head, and the child has to drag the umbrella under it.
    /// </summary>
    const float FirstFruitX = -2.8f;

    /// <summary>The first fruit falls when its horizontal distance to the umbrella is at most this many units.</summary>
    const float MaxUmbrellaDistance = 0.8f;

    /// <summary>Size of the screenshot on the result page, in screen points. It shows the whole cat and the umbrella.</summary>
    static readonly Vector2 ScreenshotSize = new(800, 400);

    // Texts before and after the number of seconds for which the cat was protected.
    public string scoreTextPrefix = "已保护：";
    public string scoreTextSuffix = "秒";

    /// <summary>Messages from the cat, which shows one of them now and then. Without messages, the cat just dozes.</summary>
    public string[] catMessages = ["谢谢你保护我！", "你真棒！", "继续加油！", "你太厉害了！", "我爱你哦！"];

    public ObstacleSpawner spawner;
    public Cat cat;

    /// <summary>The umbrella.</summary>
    public Shield shield;

    public Node endPanel;
    public Label scoreText, catMessageText, finalScoreText, bestScoreText;

    /// <summary>Value of <see cref="gameTime"/> at which the cat shows its next message.</summary>
    float nextMessageTime;

    /// <summary>Whether the child has dragged the umbrella under the first fruit.</summary>
    bool isFirstFruitReached;

    /// <summary>Seconds since the first fruit fell.</summary>
    public float gameTime { get; private set; }

    /// <summary>Whether fruit is falling. The first fruit waits until the umbrella is below it.</summary>
    public bool IsFruitFalling => IsPlaying && isFirstFruitReached;

    /// <summary>Returns 1 at the start of a round, and more over time: 2 after 30 seconds, and 3 after two minutes.</summary>
    public float GetDifficulty() => 1 + MathF.Sqrt(gameTime / 30);

    protected override void ResetRound()
    {
        gameTime = 0;
        nextMessageTime = FirstMessageTime;
        isFirstFruitReached = false;
        ShowScore();
        spawner.ClearAllObstacles();
        cat.ResetCat();
        cat.Node.Hide(); // The cat appears when the round begins.
        shield.ResetPosition();
        catMessageText.Node.Hide();
    }

    protected override void Begin()
    {
        cat.Node.Show();
        Run(GuideToFirstFruit());
    }

    /// <summary>
    /// Lets the guide hand show how to drag the umbrella under the first fruit, which hangs there until the child has done so.
    /// </summary>
    IEnumerator<Wait> GuideToFirstFruit()
    {
        var firstFruit = spawner.HangFirst(FirstFruitX);
        while (MathF.Abs(shield.Node.Position2D.X - FirstFruitX) > MaxUmbrellaDistance)
        {
            var dragX = Canvas.PositionOf(firstFruit.Node).X - Canvas.PositionOf(shield.Node).X;
            ShowGuideHand(shield, drag: new(dragX, 0));
            yield return Wait.NextFrame;
        }
        isFirstFruitReached = true;
        firstFruit.IsEnabled = true; // The fruit falls.
    }

    protected override void OnUpdate()
    {
        if (!IsFruitFalling) return;
        gameTime += Time.Delta;
        ShowScore();
        if (catMessages.Length > 0 && gameTime >= nextMessageTime) ShowCatMessage();
    }

    void ShowScore() => scoreText.Text = $"{scoreTextPrefix}{(int)gameTime}{scoreTextSuffix}";

    void ShowCatMessage()
    {
        nextMessageTime = gameTime + Random.Range(10f, 20);
        catMessageText.Text = Random.Pick(catMessages);
        catMessageText.ShowBriefly(MessageSeconds);
        Sound.Play(Sounds.Cat);
        cat.ShowFace("smiling-cat-with-heart-eyes", MessageSeconds);
    }

    protected override void SaveResult() => SaveBest(BestScoreSetting, (int)gameTime);

    public void GameOver()
    {
        if (!IsPlaying) return;
        WinIfRecordElseLose(endPanel, closeUpOf: cat, closeUpSize: ScreenshotSize);
        ShakeScreen(10);
        finalScoreText.Text = $"本局得分: {(int)gameTime}秒";
        bestScoreText.Text = $"最高分: {Settings.GetInt(BestScoreSetting)}秒";
    }
}
