namespace Whale.Shooters.Crosshair;

/// <summary>A plane that crosses the sky. Some planes follow a wavy path, some turn back, and some disappear for a moment.</summary>
public sealed class PsPlane : Component
{
    /// <summary>Distance outside the screen at which a plane is removed.</summary>
    const float Beyond = 2;

    const float FadeSeconds = 0.2f;

    /// <summary>Probability per second that the plane turns back.</summary>
    const float directionChangeChance = 0.12f;

    const float wavyFrequency = 2;
    const float blinkInterval = 0.9f;

    /// <summary>Units per second.</summary>
    public float speed = 2;

    public int scoreValue = 10;
    public bool moveLeftToRight = true;
    public bool canChangeDirection;

    public bool useWavyMovement;
    public float wavyAmplitude = 1.6f;
    public bool isBlinking;

    float wavyOffset;
    bool isVisible = true;

    protected override void OnStart()
    {
        wavyOffset = Random.Range(0, MathF.Tau);
        Face();
        if (canChangeDirection) Every(1, TryChangeDirection);
        if (isBlinking) Every(blinkInterval, Blink);
    }

    void Face() => Node.Get<Picture>()!.IsMirrored = !moveLeftToRight;

    void TryChangeDirection()
    {
        if (!Random.Chance(directionChangeChance)) return;
        moveLeftToRight = !moveLeftToRight;
        Face();
    }

    void Blink()
    {
        isVisible = !isVisible;
        this.FadeTo(isVisible ? 1 : 0, FadeSeconds);
    }

    protected override void OnUpdate()
    {
        var direction = moveLeftToRight ? 1 : -1;
        var rise = useWavyMovement ? wavyAmplitude * MathF.Sin((float)Time.Now * wavyFrequency + wavyOffset) : 0;
        Node.Position2D += new Vector2(direction * speed, rise) * Time.Delta;
        Node.LocalAngle = MathF.Atan2(rise, speed) * Angles.ToDegrees * direction;
        if (Node.Position2D.X * direction > World.Pointer.ScreenToWorld(Screen.Size).X + Beyond) Node.Destroy();
    }

    public void GetHit()
    {
        World.Find<PsScoreManager>()?.AddScore(scoreValue);
        this.ShowFloatingText($"+{scoreValue}");
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Confetti, width: 6);
        Sound.Play(Sounds.Pop);
        Planes.Pilot.Instantiate(Node.Parent!, Node.Position);
        Node.Destroy();
    }
}
