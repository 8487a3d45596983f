namespace Whale.Kit.Showcase;

public sealed class CatchGame : Game
{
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
        scoreText.Text = $"{score = 0}";
        livesText.Text = $"{lives = 3}";
    }

    protected override void Begin() => countdown = Countdown(3, () => Every(1.4f, Drop));

    void Drop()
    {
        var node = apple.Instantiate(Node, new(Random.Range(-8f, 8f), 6, 0));
        node.OnLeaveView(() => Miss(node));
    }

    void Catch(Node caught)
    {
        caught.ShowFloatingText("+1");
        caught.ShowBurst(Theme.Red);
        caught.Destroy();
        Sound.Play(Sounds.Coin);
        scoreText.Text = $"{++score}";
    }

    void Miss(Node missed)
    {
        missed.Destroy();
        if (!IsPlaying) return;
        Sound.Play(Sounds.Land);
        ShakeScreen();
        livesText.Text = $"{--lives}";
        if (lives > 0) return;
        resultText.Text = $"你接住了 {score} 个苹果！";
        LoseUnlessRecord(overPanel);
    }
}
