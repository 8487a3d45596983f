namespace Whale.Kit.Showcase;

public sealed class CatchGame : Component
{
    public Node startPanel, gamePanel, overPanel;
    public Button startButton, againButton;
    public Label scoreText, livesText, resultText;
    public Basket basket;
    public Template apple;

    int score;
    int lives;
    Node? countdown;

    protected override void OnStart()
    {
        startButton.OnClick(Begin);
        againButton.OnClick(Begin);
        basket.Caught.Add(Catch);
    }

    void Begin()
    {
        (score, lives) = (0, 3);
        scoreText.SetText("0");
        livesText.SetText("3");
        gamePanel.Open(back: ShowStart);
        countdown = Countdown(3, () => Every(1.1f, Drop));
    }

    void Drop()
    {
        var one = apple.Make(Node, new(Random.Range(-8f, 8f), 6, 0));
        one.OnLeaveView(() => Miss(one));
    }

    void Catch(Node caught)
    {
        caught.Say("+1");
        caught.Burst(Theme.Red);
        caught.Destroy();
        Sound.Play(Sounds.Coin);
        scoreText.SetText($"{++score}");
    }

    void Miss(Node missed)
    {
        missed.Destroy();
        Sound.Play(Sounds.Land);
        ShakeScreen();
        livesText.SetText($"{--lives}");
        if (lives == 0) End();
    }

    void End()
    {
        Clear();
        resultText.SetText($"你接住了 {score} 个苹果！");
        overPanel.Open(back: ShowStart);
    }

    void ShowStart()
    {
        Clear();
        startPanel.Open();
    }

    void Clear()
    {
        CancelAll();
        if (countdown) countdown.Destroy();
        foreach (var one in Node.Children) one.Destroy();
    }
}
