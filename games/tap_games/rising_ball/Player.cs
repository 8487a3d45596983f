namespace Whale.TapGames.RisingBall;

/// <summary>The ball. It bounces on the platform below it and falls through gaps, until it touches something red.</summary>
public sealed class Player : Game
{
    public const float Radius = 0.34f;

    const float Gravity = 9;

    /// <summary>Units per second.</summary>
    const float Bounce = 3.6f;

    /// <summary>When a platform is this close to the spikes, the spikes shake to warn the player.</summary>
    const float Near = 2.4f;

    /// <summary>A drag of this length, in screen points, rotates the tower by <see cref="Platform.Degrees"/>.</summary>
    const float PartWidth = Platform.Degrees / Rotate.sensitivity;

    public Node overPanel, field, spikes;
    public Label textScore, finalText;
    public pingtai platforms;
    public Rotate tower;
    public CameraFollower view;

    float fall;
    int gapsInOneFall;

    /// <summary>The last platform that made the spikes shake as a warning.</summary>
    Platform? warnedAbout;

    public int score { get; private set; }

    protected override void ResetRound()
    {
        this.StopTweens();
        tower.Reset();
        platforms.Begin();
        ShowField();
        view.JumpToTarget();
        (score, fall, gapsInOneFall) = (0, 0, 0);
        (Node.Position, Node.UniformScale) = (new(0, 1.2f, -Props.RingMiddle), 1);
        ShowScore();
    }

    protected override void Begin() => tower.IsEnabled = true;

    /// <summary>
    /// Lets the guide hand show how to rotate the tower. The hand appears over the second platform, so that the first one stays visible.
    /// </summary>
    void ShowTurn(Platform platform)
    {
        if (platform.PartAt(tower.Turned) == PlatformPart.Gap || !ShowGuideHand(platforms.Platforms[1], drag: new(platform.StepsToGap(tower.Turned) * PartWidth, 0))) return;
        if (platform == warnedAbout || platforms.Top - platform.Node.Position.Y > Near) return;
        warnedAbout = platform;
        spikes.Shake(0.2f, 1);
        Sound.Play(Sounds.Clock);
    }

    /// <summary>Moves the spikes, the camera and the scenery down when the ball has fallen.</summary>
    void ShowField() => field.Position = new(0, platforms.Top, 0);

    void ShowScore() => textScore.Text = $"得分：{score}";

    protected override void OnUpdate()
    {
        ShowField();
        if (!IsPlaying) return;
        platforms.Rise(pingtai.SpeedAt(score) * Time.Delta, Node.Position.Y);
        fall += Gravity * Time.Delta;
        Node.Position -= new Vector3(0, fall * Time.Delta, 0);
        var next = platforms.Platforms[0];
        ShowTurn(next);
        if (Node.Position.Y + Radius > platforms.Top) GameOver();
        else if (fall > 0 && IsReached(next)) Meet(next);
    }

    bool IsReached(Platform platform) => Node.Position.Y - Radius < platform.Node.Position.Y + Props.Thickness / 2;

    void Meet(Platform platform)
    {
        if (platform.PartAt(tower.Turned) == PlatformPart.Gap)
        {
            AddScore(platform);
            return;
        }
        Node.Position = Node.Position with { Y = platform.Node.Position.Y + Props.Thickness / 2 + Radius };
        if (platform.PartAt(tower.Turned) == PlatformPart.Enmy) GameOver();
        else Jump();
    }

    void Jump()
    {
        (fall, gapsInOneFall) = (-Bounce, 0);
        Sound.Play(Sounds.Bounce(2), 0.6f);
        Node.LocalScale = new(1.25f, 0.7f, 1.25f);
        this.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    void AddScore(Platform platform)
    {
        score++;
        ShowScore();
        textScore.PunchScale();
        this.ShowFloatingText("+1");
        Sound.Play(Sounds.Combo(++gapsInOneFall));
        platforms.Recycle(platform);
    }

    void GameOver()
    {
        if (!IsPlaying) return;
        LoseUnlessRecord(overPanel, victim: this);
        tower.IsEnabled = false;
        finalText.Text = $"{score}";
        this.ShowBurst(look: BurstLook.Puff);
        Node.Shake(0.3f);
    }
}
