namespace Whale.Shooters.EscapeShooter;

/// <summary>A ring with gaps that rotates in the opposite direction to the launcher. The harder rings also grow and shrink.</summary>
public sealed class TcObstacle : Component
{
    const int FirstPulsing = 6;
    const float EntranceSeconds = 0.3f, LeaveSeconds = 0.7f;

    public required int difficultyLevel;

    float scale = 0.8f;

    /// <summary>Degrees per second, clockwise.</summary>
    public float rotationSpeed => 30 + 5 * difficultyLevel;

    float pulseSpeed => 1 + 0.2f * difficultyLevel;

    protected override void OnCreate()
    {
        Node.LocalAngle = Random.Range(0, 360);
        this.Animate(scale, 1, EntranceSeconds, size => scale = size).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        Node.LocalAngle -= rotationSpeed * Time.Delta;
        var pulse = difficultyLevel < FirstPulsing ? 0 : 0.1f * MathF.Sin((float)Time.Now * pulseSpeed);
        Node.UniformScale = scale * (1 + pulse);
    }

    /// <summary>Fades the ring out to make room for the next one.</summary>
    public void Leave()
    {
        foreach (var wall in Node.GetAllInChildren<Collider>()) wall.IsEnabled = false;
        this.StopTweens();
        this.FadeTo(0, LeaveSeconds);
        this.Animate(scale, 1.6f, LeaveSeconds, size => scale = size).Then(Node.Destroy);
    }
}
