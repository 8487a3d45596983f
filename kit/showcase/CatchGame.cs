using System.Numerics;

namespace Whale.Kit.Showcase;

public sealed class CatchGame : Component
{
    const float Fall = 4;
    const float Ground = -4.6f;

    public Node? startPanel, gamePanel, overPanel;
    public Button? startButton, againButton;
    public Label? scoreText, livesText, resultText;
    public Basket? basket;
    public Template? apple;

    readonly List<Node> apples = [];
    int score;
    int lives;
    Node? countdown;

    protected override void OnStart()
    {
        startButton.OnClick(Begin);
        againButton.OnClick(Begin);
        if (basket) basket.Caught.Add(Catch);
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
        if (apple != null) apples.Add(apple.Make(World.SceneRoot, new Vector3(Random.Range(-8f, 8f), 6, 0)));
    }

    protected override void OnUpdate()
    {
        foreach (var one in apples.ToArray())
        {
            one.Position2D -= new Vector2(0, Fall * Time.Delta);
            if (one.Position2D.Y < Ground) Miss(one);
        }
    }

    void Catch(Node caught)
    {
        if (!apples.Remove(caught)) return;
        caught.Say("+1");
        caught.Burst(Theme.Red);
        caught.Destroy();
        Sound.Play(Sounds.Coin);
        scoreText.SetText($"{++score}");
    }

    void Miss(Node missed)
    {
        apples.Remove(missed);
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
        foreach (var one in apples) one.Destroy();
        apples.Clear();
    }
}
