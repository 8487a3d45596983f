namespace Whale.TapGames.Pins;

/// <summary>Hands out one pin after another until one touches another.</summary>
public sealed class JfGameManager : Component
{
    const float TooFastSeconds = 0.8f;

    /// <summary>Seconds in which the end is seen before the panel covers it.</summary>
    const float Farewell = 1.5f;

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

    public bool isGameOver { get; private set; } = true;

    protected override void OnStart()
    {
        startButton.OnClick(StartGame);
        restartButton.OnClick(StartGame);
        fireButton.OnPress(Fire);
        HideTooFastText();
    }

    void StartGame()
    {
        Clear();
        (isGameOver, circle.IsEnabled) = (false, true);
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
        HideTooFastText();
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
