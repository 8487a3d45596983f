namespace Whale.TapGames.ProtectCat;

/// <summary>A round: it lasts until something falls on the cat, and gets harder the longer it lasts.</summary>
public sealed class xiaomaokongzhiqi : Component
{
    const float MessageSeconds = 2;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.4f;

    static readonly string[] catMessages = ["谢谢你保护我！", "你真棒！", "继续加油！", "你太厉害了！", "我爱你哦！"];

    public ObstacleSpawner spawner;
    public Cat cat;
    public Shield shield;
    public BaohuGameUIManager ui;
    public Label scoreText, catMessageText;

    float nextMessageTime;

    /// <summary>While it is so, things fall and the umbrella moves.</summary>
    public bool isGameStarted { get; private set; }

    public float gameTime { get; private set; }

    protected override void OnStart()
    {
        ui.startGameButton.OnClick(StartGame);
        ui.restartGameButton.OnClick(StartGame);
    }

    public float GetDifficulty() => 1 + MathF.Sqrt(gameTime / 30);

    void StartGame()
    {
        Clear();
        (isGameStarted, gameTime, nextMessageTime) = (true, 0, 10);
        ShowScore();
        ui.gamePanel.Open(back: GoBack);
    }

    void GoBack()
    {
        Clear();
        ui.startPanel.Open();
    }

    void Clear()
    {
        CancelAll();
        isGameStarted = false;
        spawner.ClearAllObstacles();
        cat.ResetCat();
        shield.ResetPosition();
        ClearCatMessage();
    }

    protected override void OnUpdate()
    {
        if (!isGameStarted) return;
        gameTime += Time.Delta;
        ShowScore();
        if (gameTime >= nextMessageTime) ShowCatMessage();
    }

    void ShowScore() => scoreText.Text = $"已保护：{(int)gameTime}秒";

    void ShowCatMessage()
    {
        nextMessageTime = gameTime + Random.Range(10f, 20);
        catMessageText.Text = Random.Pick(catMessages);
        catMessageText.Node.Show();
        catMessageText.Pop();
        Sound.Play(Sounds.Cat);
        cat.Smile("smiling-cat-with-heart-eyes", MessageSeconds);
        After(MessageSeconds, ClearCatMessage);
    }

    void ClearCatMessage() => catMessageText.Node.Hide();

    public void GameOver()
    {
        if (!isGameStarted) return;
        isGameStarted = false;
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        After(Farewell, () => ui.ShowEndPanel((int)gameTime, back: GoBack));
    }
}
