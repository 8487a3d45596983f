namespace Whale.TapGames.TapBird;

/// <summary>Runs the rounds. Each round begins with the first tap, and ends when the bird hits something.</summary>
public sealed class GameControl : Game
{
    /// <summary>
    /// Key under which the best score is saved. Despite its wording, it isn't shown to the player. Don't change it, because children would
    /// lose their best scores.
    /// </summary>
    const string BestScoreSetting = "点击屏幕重新开始";

    /// <summary>Speed at which the bird flies forward, in units per second.</summary>
    public float scrollSpeed = 2.5f;

    public Vector2 birdStartPosition = new(0, 2);

    public Bird bird;
    public GroundDieSound ground;

    /// <summary>The whole result page, not only its text.</summary>
    public Node gameOverText;

    /// <summary>Invitation to tap, which is shown until the bird sets off.</summary>
    public Node start;

    public Label scoreText, finalText;
    public Label[] highScoreTexts = [];

    public int score { get; private set; }

    /// <summary>Whether the bird is flying. The round itself begins earlier, when the player opens the page of the game.</summary>
    public bool gameStarted { get; private set; }

    protected override void ResetRound()
    {
        gameStarted = false;
        score = 0;
        foreach (var spawner in Node.GetAllInChildren<ObjectSpawner>()) spawner.Clear();
        bird.ResetBird();
        ground.hasPlayedDieSound = false;
        ShowScore();
        foreach (var text in highScoreTexts) text.Text = $"High Score: {Settings.GetInt(BestScoreSetting)}";
        start.Show();
    }

    /// <summary>Does nothing, because the bird waits for the first tap.</summary>
    protected override void Begin() { }

    public void startGame()
    {
        gameStarted = true;
        start.Hide();
        Sound.Play(Sounds.Go);
    }

    public void BirdScored()
    {
        score++;
        SaveBest(BestScoreSetting, score);
        ShowScore();
        scoreText.PunchScale();
        bird.ShowFloatingText("+1");
        Sound.Play(Sounds.Coin);
    }

    void ShowScore() => scoreText.Text = $"得分: {score}";

    public void BirdDied()
    {
        gameStarted = false;
        finalText.Text = $"得分: {score}";
        ShakeScreen();
        WinIfRecordElseLose(gameOverText, closeUpOf: bird);
    }
}
