namespace Whale.TapGames.Pins;

/// <summary>Hands out one pin after another until one touches another. A full disc makes room for the next one.</summary>
public sealed class JfGameManager : Component
{
    const float TooFastSeconds = 0.8f;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.5f;

    /// <summary>Degrees. Where no gap is wider, even a good eye finds no room for another pin.</summary>
    const float NarrowGap = 30;

    /// <summary>Each disc turns so much faster than the last one, up to a limit.</summary>
    const float Faster = 8, TopSpeed = 90;

    public RotateSelf circle;
    public Node spawnPoint;
    public Template pin;
    public Node startPanel, gamePanel, overPanel;
    public Button startButton, fireButton, restartButton;
    public Label scoreText, finalText, tooFastText;

    /// <summary>Seconds from one shot to the next.</summary>
    public float fireCooldown = 1;

    /// <summary>The one that waits to be fired.</summary>
    Pin? currentPin;

    int score;
    float firstSpeed;

    public bool isGameOver { get; private set; } = true;

    protected override void OnStart()
    {
        firstSpeed = circle.speed;
        startButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        fireButton.OnPress(Fire);
        HideTooFastText();
    }

    void StartGame()
    {
        Clear();
        (isGameOver, circle.IsEnabled, circle.speed) = (false, true, firstSpeed);
        circle.SetPicture(Random.Pick(Props.Cakes));
        gamePanel.Open(back: ShowStart);
        SpawnPin();
    }

    void ShowStart()
    {
        Clear();
        startPanel.Open();
    }

    void Clear()
    {
        CancelAll();
        StopRoutines();
        HideTooFastText();
        circle.StopTweens();
        circle.Node.Zoom = 1;
        foreach (var pin in World.FindAll<Pin>()) pin.Node.Destroy();
        (isGameOver, score, scoreText.Text) = (true, 0, "0");
    }

    void SpawnPin()
    {
        currentPin = pin.Make(spawnPoint).Get<Pin>()!;
        currentPin.SetPicture(Props.Candles[score % Props.Candles.Length]);
        currentPin.Pop(1.3f);
    }

    protected override void OnUpdate()
    {
        if (Input.WasPointerPressed && !World.Pointer.IsOverInterface) Fire();
    }

    void Fire()
    {
        if (isGameOver) return;
        if (currentPin) FirePin(currentPin);
        else ShowTooFastText();
    }

    void FirePin(Pin fired)
    {
        fired.StartFly(this);
        currentPin = null;
        scoreText.Text = $"{++score}";
        Sound.Play(Sounds.Whoosh);
        After(fireCooldown, SpawnPin);
    }

    void ShowTooFastText()
    {
        tooFastText.Node.Show();
        tooFastText.Pop();
        Cancel(HideTooFastText);
        After(TooFastSeconds, HideTooFastText);
    }

    void HideTooFastText() => tooFastText.Node.Hide();

    public void PinInserted()
    {
        scoreText.Pop();
        circle.Pop(1.05f);
        Sound.Play(Sounds.Combo(score));
        if (WidestGap() < NarrowGap) Run(BringNextDisc());
    }

    float WidestGap()
    {
        var angles = circle.Node.GetAll<Pin>().Select(pin => Angles.Wrap(pin.Node.Angle)).Order().ToArray();
        return angles.Select((angle, i) => i > 0 ? angle - angles[i - 1] : angle + 360 - angles[^1]).Max();
    }

    IEnumerator<Wait> BringNextDisc()
    {
        Cancel(SpawnPin);
        Sound.Play(Sounds.Win);
        Celebrate();
        spawnPoint.Say("插满啦！");
        yield return Wait.Seconds(1.2f);
        circle.ScaleTo(0, 0.3f).Ease(Ease.In);
        yield return Wait.Seconds(0.35f);
        foreach (var pin in circle.Node.GetAll<Pin>()) pin.Node.Destroy();
        circle.speed = MathF.Min(circle.speed + Faster, TopSpeed);
        circle.SetPicture(Random.Pick(Props.Cakes));
        circle.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.4f);
        SpawnPin();
    }

    public void GameOver()
    {
        if (isGameOver) return;
        CancelAll();
        (isGameOver, circle.IsEnabled) = (true, false);
        Sound.Play(Sounds.Lose);
        ShakeScreen();
        finalText.Text = $"插了 {score} 根蜡烛！";
        After(Farewell, () => overPanel.Open(back: ShowStart));
    }
}
