namespace Whale.TapGames.RisingBall;

/// <summary>
/// The ball, which also runs the rounds. It bounces on the platform below it and falls through gaps, until it touches something red.
/// </summary>
public sealed class Player : Game
{
    public const float Radius = 0.34f;

    /// <summary>Units per second squared.</summary>
    const float Gravity = 9;

    /// <summary>Speed with which the ball leaves a platform, in units per second.</summary>
    const float Bounce = 3.6f;

    /// <summary>When a platform is this close to the spikes, the spikes shake to warn the player.</summary>
    const float WarningDistance = 2.4f;

    /// <summary>Speed of the whole game, as a multiple of its usual speed.</summary>
    public float gameSpeed = 1;

    public Node overPanel;

    /// <summary>Parent of the spikes, the pillar and the fish, which move down with the ball.</summary>
    public Node surroundings;

    public Node spikes;
    public Label textScore, finalText;

    /// <summary>Creates and moves the platforms. It isn't a platform itself.</summary>
    public pingtai platformManager;

    public Rotate tower;
    public CameraFollower cameraFollower;

    /// <summary>Speed with which the ball falls, in units per second. It is negative while the ball rises.</summary>
    float fallSpeed;

    /// <summary>Number of gaps through which the ball has fallen since it last bounced.</summary>
    int gapsInOneFall;

    /// <summary>The last platform that made the spikes shake as a warning.</summary>
    Platform? warnedAbout;

    /// <summary>The platform whose gap the guide hand shows.</summary>
    Platform? guidedPlatform;

    /// <summary>Distance in screen points by which the guide hand drags to the right. Negative for a drag to the left.</summary>
    float guidedDragX;

    /// <summary>Number of gaps through which the ball has fallen in this round.</summary>
    public int score { get; private set; }

    protected override void ResetRound()
    {
        this.StopTweens();
        tower.Reset();
        platformManager.Begin();
        MoveSurroundings();
        cameraFollower.JumpToTarget();

        score = 0;
        fallSpeed = 0;
        gapsInOneFall = 0;
        Node.Position = new(0, 1.2f, -Props.RingMiddle);
        Node.UniformScale = 1;
        ShowScore();
    }

    protected override void Begin()
    {
        Time.Scale = gameSpeed;
        tower.IsEnabled = true;
    }

    protected override void OnUpdate()
    {
        MoveSurroundings();
        if (!IsPlaying) return;

        var riseDistance = platformManager.SpeedAt(score) * Time.Delta;
        platformManager.Rise(riseDistance, ballY: Node.Position.Y);
        fallSpeed += Gravity * Time.Delta;
        Node.Position -= new Vector3(0, fallSpeed * Time.Delta, 0);
        var nextPlatform = platformManager.Platforms[0];
        GuideToGap(nextPlatform);

        var spikesY = platformManager.Top;
        var hasHitSpikes = Node.Position.Y + Radius > spikesY;
        if (hasHitSpikes) GameOver();
        else if (fallSpeed > 0 && IsReached(nextPlatform)) Meet(nextPlatform);
    }

    /// <summary>Moves the spikes, the pillar and the fish down when the ball has fallen. The camera follows them.</summary>
    void MoveSurroundings() => surroundings.Position = new(0, platformManager.Top, 0);

    /// <summary>
    /// Lets the guide hand show how to rotate the tower. The hand appears over the second platform, so that the first one stays visible.
    /// While the hand is shown, the spikes warn the player if they get close.
    /// </summary>
    void GuideToGap(Platform platform)
    {
        var isAboveGap = platform.PartAt(tower.Angle) == PlatformPart.Gap;
        if (isAboveGap)
        {
            guidedPlatform = null; // If the child drags past the gap, the hand shows the way back.
            return;
        }
        // While the child drags, the hand doesn't change its drag. Otherwise the hand would turn back as the gap comes closer, and so would
        // a child who copies it.
        var isChildFollowing = platform == guidedPlatform && World.Pointer.IsHeldInWorld;
        if (!isChildFollowing)
        {
            guidedPlatform = platform;
            guidedDragX = platform.StepsToGap(tower.Angle) * Platform.DegreesPerPart / tower.sensitivity;
        }
        ShowGuideHand(platformManager.Platforms[1], drag: new(guidedDragX, 0));
        if (!IsGuided) return;

        var isNearSpikes = platformManager.Top - platform.Node.Position.Y <= WarningDistance;
        if (!isNearSpikes || platform == warnedAbout) return;
        warnedAbout = platform;
        spikes.Shake(0.2f, 1);
        Sound.Play(Sounds.Clock);
    }

    bool IsReached(Platform platform) => Node.Position.Y - Radius < TopOf(platform);

    static float TopOf(Platform platform) => platform.Node.Position.Y + Props.Thickness / 2;

    /// <summary>Lets the ball fall through the platform, bounce on it, or end the round.</summary>
    void Meet(Platform platform)
    {
        var part = platform.PartAt(tower.Angle);
        if (part == PlatformPart.Gap)
        {
            AddScore();
            platformManager.Remove(platform);
            tower.IgnoreHeldKey(SlowestReaction);
            return;
        }
        Node.Position = Node.Position with { Y = TopOf(platform) + Radius };
        var isRed = part == PlatformPart.Red;
        if (isRed) GameOver();
        else Jump();
    }

    void AddScore()
    {
        score++;
        gapsInOneFall++;
        ShowScore();
        textScore.PunchScale();
        this.ShowFloatingText("+1");
        Sound.Play(Sounds.Combo(gapsInOneFall));
    }

    void ShowScore() => textScore.Text = $"得分：{score}";

    void Jump()
    {
        fallSpeed = -Bounce;
        gapsInOneFall = 0;
        const int lowPitch = 2;
        Sound.Play(Sounds.Bounce(lowPitch), volume: 0.6f);
        Node.LocalScale = new(1.25f, 0.7f, 1.25f);
        this.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    void GameOver()
    {
        if (!IsPlaying) return;
        Lose(overPanel, closeUpOf: this);
        tower.IsEnabled = false;
        finalText.Text = $"{score}";
        this.ShowBurst(look: BurstLook.Puff);
        Node.Shake(0.3f);
    }
}
