namespace Whale.TapGames.RisingBall;

/// <summary>The ball: it bounces on the platform below it and falls through its gap.</summary>
public sealed class Player : Component
{
    public const float Radius = 0.34f;

    const float Gravity = 9;

    /// <summary>Units a second, as seen from the platform.</summary>
    const float Bounce = 3.6f;

    /// <summary>Seconds in which is seen what the ball met.</summary>
    const float Farewell = 1.1f;

    public Node startPanel, gamePanel, pausePanel, overPanel, field;
    public Button startButton, continueButton, restartButton, RestartButton;
    public Label textScore, finalText;
    public pingtai platforms;
    public Rotate tower;

    float fall;
    int inOneFall;

    public int score { get; private set; }
    public bool isGamePaused { get; private set; } = true;

    protected override void OnStart()
    {
        startButton.OnClick(RestartGame);
        restartButton.OnClick(RestartGame);
        RestartButton.OnClick(RestartGame);
        continueButton.OnClick(GoOn);
        Reset();
    }

    void Reset()
    {
        CancelAll();
        this.StopTweens();
        tower.Reset();
        platforms.Begin();
        (score, fall, inOneFall) = (0, 0, 0);
        (Node.Position, Node.Zoom) = (new(0, 1.2f, -Props.RingMiddle), 1);
        textScore.Text = "得分：0";
    }

    void RestartGame()
    {
        Reset();
        GoOn();
    }

    void GoOn()
    {
        SetPaused(false);
        gamePanel.Open(back: PauseGame);
    }

    void PauseGame()
    {
        SetPaused(true);
        pausePanel.Open();
    }

    void SetPaused(bool isPaused) => (isGamePaused, tower.IsEnabled) = (isPaused, !isPaused);

    protected override void OnUpdate()
    {
        field.Position = new(0, platforms.platformDeleteHeight, 0);
        if (isGamePaused) return;
        var rise = pingtai.SpeedAt(score) * Time.Delta;
        platforms.Rise(rise, Node.Position.Y);
        fall += Gravity * Time.Delta;
        Node.Position -= new Vector3(0, fall * Time.Delta, 0);
        if (fall <= 0 || platforms.Platforms.FirstOrDefault(IsReached) is not { } platform) return;
        switch (platform.PartAt(tower.Turned))
        {
            case Part.Gap: AddScore(platform); break;
            case Part.Bar: Jump(platform); break;
            case Part.Enmy: GameOver(platform); break;
        }
    }

    bool IsReached(Platform platform) => Node.Position.Y - Radius < platform.Node.Position.Y + Props.Thickness / 2;

    void Jump(Platform platform)
    {
        Land(platform);
        (fall, inOneFall) = (-Bounce, 0);
        Sound.Play(Sounds.Bounce(2), 0.6f);
        Node.LocalScale = new(1.25f, 0.7f, 1.25f);
        this.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    void Land(Platform platform) =>
        Node.Position = Node.Position with { Y = platform.Node.Position.Y + Props.Thickness / 2 + Radius };

    void AddScore(Platform platform)
    {
        textScore.Text = $"得分：{++score}";
        textScore.Pop();
        this.Say("+1");
        Sound.Play(Sounds.Combo(++inOneFall));
        platforms.Recycle(platform);
    }

    void GameOver(Platform platform)
    {
        Land(platform);
        SetPaused(true);
        Sound.Play(Sounds.Lose);
        this.Burst(Theme.Yellow);
        Node.Shake(0.3f);
        After(Farewell, ShowResult);
    }

    void ShowResult()
    {
        finalText.Text = $"{score}";
        overPanel.Open(back: ShowStart);
    }

    void ShowStart()
    {
        Reset();
        startPanel.Open();
    }
}
