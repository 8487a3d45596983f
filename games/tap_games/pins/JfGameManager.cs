namespace Whale.TapGames.Pins;

/// <summary>
/// Provides one pin after another, until two pins touch. When the disc is full of pins, a new disc replaces it. The pins look like candles,
/// and the disc like a cake.
/// </summary>
public sealed class JfGameManager : Game
{
    /// <summary>Smallest gap between two pins that a good player can still hit, in degrees.</summary>
    const float SmallestPlayableGap = 40;

    /// <summary>
    /// With each shot, the disc's speed changes randomly by up to this fraction, so that tapping at a steady rhythm doesn't win.
    /// </summary>
    const float SpeedVariation = 0.1f;

    /// <summary>
    /// Seconds between two shots. With 2 s and a disc that is only half as fast, players who tap in a steady rhythm do nearly as well as a
    /// child who looks.
    /// </summary>
    public float fireCooldown = 1;

    /// <summary>The disc. The scene sets its average speed.</summary>
    public RotateSelf circle;

    public Node spawnPoint;
    public Template pinTemplate;
    public Node overPanel;
    public Button fireButton;
    public Label scoreText, finalText;

    /// <summary>Asks the player to wait. It appears if they press before the next pin is ready.</summary>
    public Label tooFastText;

    /// <summary>The pin that waits to be fired.</summary>
    Pin? currentPin;

    /// <summary>Average speed of the disc, in degrees per second.</summary>
    float averageSpeed;

    /// <summary>Number of pins fired in this round.</summary>
    int score;

    protected override void OnCreate()
    {
        fireButton.OnPress(Fire);
        averageSpeed = circle.speed;
    }

    protected override void ResetRound()
    {
        circle.StopTweens();
        circle.Node.UniformScale = 1;
        circle.IsEnabled = true;
        circle.speed = averageSpeed;
        foreach (var pin in World.FindAll<Pin>()) pin.Node.Destroy();
        SetScore(0);
        tooFastText.Node.Hide();
    }

    void SetScore(int pinCount)
    {
        score = pinCount;
        scoreText.Text = $"{score}";
    }

    protected override void Begin()
    {
        circle.SetPicture(Random.Pick(Props.Cakes));
        SpawnPin();
    }

    void SpawnPin()
    {
        currentPin = pinTemplate.Instantiate(spawnPoint).Get<Pin>()!;
        currentPin.SetPicture(Props.Candles[score % Props.Candles.Length]);
        currentPin.PunchScale(1.3f);
    }

    protected override void OnUpdate()
    {
        if (World.Pointer.WasTapped) Fire();
    }

    void Fire()
    {
        if (!IsPlaying) return;
        if (currentPin) FirePin(currentPin);
        else tooFastText.ShowBriefly();
    }

    void FirePin(Pin pin)
    {
        tooFastText.Node.Hide();
        pin.StartFly(this);
        currentPin = null;
        // The speed changes now, not when the pin arrives, because the child may already be aiming the next one by then.
        circle.speed = averageSpeed * Random.Range(1 - SpeedVariation, 1 + SpeedVariation);
        SetScore(score + 1);
        scoreText.PunchScale();
        Sound.Play(Sounds.Whoosh);
        After(fireCooldown, SpawnPin);
    }

    /// <summary>Continues after a pin has reached the disc without touching another pin.</summary>
    public void PinInserted()
    {
        circle.PunchScale(1.05f);
        Sound.Play(Sounds.Combo(score));

        var pinAngles = circle.Node.GetAllInChildren<Pin>().Select(pin => pin.Node.LocalAngle);
        var isDiscFull = Angles.WidestGap(pinAngles) < SmallestPlayableGap;
        if (isDiscFull) Run(BringNextDisc());
    }

    IEnumerator<Wait> BringNextDisc()
    {
        // The last shot has scheduled the next pin, which must not appear before the new disc.
        Cancel(SpawnPin);
        Sound.Play(Sounds.Win);
        Celebrate();
        spawnPoint.ShowFloatingText("插满啦！");
        yield return Wait.Seconds(1.2f); // Time to look at the full disc.

        circle.ScaleTo(0, 0.3f).Ease(Ease.In);
        yield return Wait.Seconds(0.35f); // The disc is gone by then, so the child doesn't see how the pins disappear.

        foreach (var pin in circle.Node.GetAllInChildren<Pin>()) pin.Node.Destroy();
        circle.SetPicture(Random.Pick(Props.Cakes));
        circle.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        yield return Wait.Seconds(0.4f); // The new disc has its full size by then.
        SpawnPin();
    }

    public void GameOver(Pin pin)
    {
        if (!IsPlaying) return;
        Lose(overPanel, closeUpOf: pin);
        circle.IsEnabled = false;
        ShakeScreen();
        finalText.Text = $"一共 {score} 根蜡烛！";
    }
}
