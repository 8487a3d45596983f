namespace Whale.Shooters.Crosshair;

/// <summary>A plane that crosses the sky. Some planes follow a wavy path, some turn back, and some disappear for a moment.</summary>
public sealed class PsPlane : Component
{
    /// <summary>Distance outside the screen at which a plane is removed.</summary>
    const float RemovalDistance = 2;

    const float FadeSeconds = 0.2f;

    /// <summary>Units per second.</summary>
    public float speed = 2;

    public int scoreValue = 10;
    public bool canChangeDirection;

    /// <summary>Probability per second that the plane turns back, if it can.</summary>
    public float directionChangeChance = 0.12f;

    public bool useWavyMovement;

    /// <summary>Largest vertical speed on a wavy path, in units per second.</summary>
    public float wavyAmplitude = 1.6f;

    /// <summary>Radians per second.</summary>
    public float wavyFrequency = 2;

    public bool isBlinking;

    /// <summary>
    /// Seconds for which a blinking plane stays visible, and then stays invisible. Below 0.17 s, it would flash more than three times per
    /// second.
    /// </summary>
    public float blinkInterval = 0.9f;

    /// <summary>Phase of the wavy path, in radians. It is random, so that planes don't rise and sink together.</summary>
    float wavyOffset;

    bool isVisible = true;

    /// <summary>Depends on the side from which the plane comes. The spawner sets it.</summary>
    public bool moveLeftToRight { get; set; } = true;

    protected override void OnStart()
    {
        wavyOffset = Random.Range(0, MathF.Tau);
        FaceForwards();
        if (canChangeDirection) Every(1, TryChangeDirection);
        if (isBlinking) Every(blinkInterval, Blink);
    }

    void FaceForwards() => Node.Get<Picture>()!.IsMirrored = !moveLeftToRight;

    void TryChangeDirection()
    {
        if (!Random.Chance(directionChangeChance)) return;
        moveLeftToRight = !moveLeftToRight;
        FaceForwards();
    }

    void Blink()
    {
        isVisible = !isVisible;
        this.FadeTo(isVisible ? 1 : 0, FadeSeconds);
    }

    protected override void OnUpdate()
    {
        var direction = moveLeftToRight ? 1 : -1;
        var phase = Time.AnimationNow * wavyFrequency + wavyOffset;
        var verticalSpeed = useWavyMovement ? wavyAmplitude * MathF.Sin(phase) : 0;
        Node.Position2D += new Vector2(direction * speed, verticalSpeed) * Time.Delta;
        // The nose points in the direction of flight. The picture of a plane that flies left is mirrored, so its angle is negated.
        Node.LocalAngle = MathF.Atan2(verticalSpeed, speed) * Angles.ToDegrees * direction;

        var screenTopRight = World.Viewport.ScreenToWorld(Screen.Size);
        var hasLeft = Node.Position2D.X * direction > screenTopRight.X + RemovalDistance;
        if (hasLeft) Node.Destroy();
    }

    public void GetHit()
    {
        World.Find<PsScoreManager>()?.AddScore(scoreValue);
        this.ShowFloatingText($"+{scoreValue}");
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Confetti, width: 6);
        Sound.Play(Sounds.Pop);
        Planes.PilotWithParachute.Instantiate(Node.Parent!, Node.Position);
        Node.Destroy();
    }
}
