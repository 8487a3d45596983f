namespace Whale.TapGames.ProtectCat;

/// <summary>A round: it lasts until something falls on the cat, and gets harder the longer it lasts.</summary>
public sealed class xiaomaokongzhiqi : Game
{
    const string BestScoreSetting = "BestScore";
    const float MessageSeconds = 2;

    static readonly string[] catMessages = ["谢谢你保护我！", "你真棒！", "继续加油！", "你太厉害了！", "我爱你哦！"];

    public ObstacleSpawner spawner;
    public Cat cat;
    public Shield shield;
    public Node endPanel;
    public Label scoreText, catMessageText, finalScoreText, bestScoreText;

    float nextMessageTime;

    public float gameTime { get; private set; }

    public float GetDifficulty() => 1 + MathF.Sqrt(gameTime / 30);

    protected override void Prepare()
    {
        (gameTime, nextMessageTime) = (0, 10);
        ShowScore();
        spawner.ClearAllObstacles();
        cat.ResetCat();
        shield.ResetPosition();
        catMessageText.Node.Hide();
    }

    protected override void Begin() { }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        gameTime += Time.Delta;
        ShowScore();
        if (gameTime >= nextMessageTime) ShowCatMessage();
    }

    void ShowScore() => scoreText.Text = $"已保护：{(int)gameTime}秒";

    void ShowCatMessage()
    {
        nextMessageTime = gameTime + Random.Range(10f, 20);
        catMessageText.Text = Random.Pick(catMessages);
        catMessageText.ShowBriefly(MessageSeconds);
        Sound.Play(Sounds.Cat);
        cat.Smile("smiling-cat-with-heart-eyes", MessageSeconds);
    }

    /// <param name="fallen">What has hit the cat.</param>
    public void GameOver(Node fallen)
    {
        var score = (int)gameTime;
        KeepBest(BestScoreSetting, score);
        if (!Lose(endPanel, who: fallen)) return;
        ShakeScreen();
        finalScoreText.Text = $"本局得分: {score}秒";
        bestScoreText.Text = $"最高分: {Settings.GetInt(BestScoreSetting)}秒";
    }
}
