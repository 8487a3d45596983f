namespace Whale.Shooters.EscapeShooter;

/// <summary>A ring with openings that turns against the launcher. The harder ones also breathe.</summary>
public sealed class TcObstacle : Component
{
    const int FirstPulsing = 6;
    const float EntranceSeconds = 0.7f;

    public required int difficultyLevel;

    float scale;

    /// <summary>Degrees a second, clockwise.</summary>
    public float rotationSpeed => 30 + 5 * difficultyLevel;

    float pulseSpeed => 1 + 0.2f * difficultyLevel;

    /// <summary>Not yet while it comes.</summary>
    public bool IsSolid { get; private set; }

    protected override void OnCreate()
    {
        SetSolid(false);
        Node.Angle = Random.Range(0, 360);
        this.Animate(0, 1, EntranceSeconds, size => scale = size).Ease(Ease.OutBack).Then(() => SetSolid(true));
    }

    protected override void OnUpdate()
    {
        Node.Angle -= rotationSpeed * Time.Delta;
        var pulse = difficultyLevel < FirstPulsing ? 0 : 0.1f * MathF.Sin((float)Time.Now * pulseSpeed);
        Node.Zoom = scale * (1 + pulse);
    }

    /// <summary>Makes room for the next one.</summary>
    public void Leave()
    {
        SetSolid(false);
        this.StopTweens();
        this.FadeTo(0, EntranceSeconds);
        this.Animate(scale, 1.6f, EntranceSeconds, size => scale = size).Then(Node.Destroy);
    }

    void SetSolid(bool isSolid)
    {
        IsSolid = isSolid;
        foreach (var wall in Node.GetAll<Collider>()) wall.IsEnabled = isSolid;
    }
}
