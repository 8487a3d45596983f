namespace Whale.Kit.Showcase;

public sealed class CatchGame : Game
{
    const int FirstLives = 3;
    const float SecondsBetweenApples = 1.4f;

    public Node overPanel;
    public Label scoreText, livesText, resultText;
    public Basket basket;
    public Template apple;

    int score;
    int lives;
    Node? countdown;

    protected override void OnCreate() => basket.Caught.Add(Catch);

    protected override void ResetRound()
    {
        if (countdown) countdown.Destroy();
        foreach (var node in Node.Children) node.Destroy();
        score = 0;
        lives = FirstLives;
        ShowScoreAndLives();
    }

    protected override void Begin() => countdown = Countdown(3, BeginDropping);

    void BeginDropping() => Every(SecondsBetweenApples, Drop); // until the round ends

    void Drop()
    {
        var position = new Vector3(Random.Range(-8f, 8f), 6, 0); // above the visible area
        var fallingApple = apple.Instantiate(Node, position);
        fallingApple.OnLeaveView(() => Miss(fallingApple)); // The apple has to enter the view first.
    }

    void Catch(Node caught)
    {
        caught.ShowFloatingText("+1");
        caught.ShowBurst(Theme.Red);
        caught.Destroy();
        Sound.Play(Sounds.Coin);
        score++;
        ShowScoreAndLives();
    }

    void Miss(Node missed)
    {
        missed.Destroy();
        if (!IsPlaying) return;
        Sound.Play(Sounds.Land);
        ShakeScreen();
        lives--;
        ShowScoreAndLives();
        if (lives > 0) return;
        resultText.Text = $"你接住了 {score} 个苹果！";
        Lose(overPanel);
    }

    void ShowScoreAndLives()
    {
        scoreText.Text = $"{score}";
        livesText.Text = $"{lives}";
    }
}
