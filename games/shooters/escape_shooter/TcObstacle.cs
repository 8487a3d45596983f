namespace Whale.Shooters.EscapeShooter;

/// <summary>A ring with gaps that rotates around the launcher. The harder rings also grow and shrink.</summary>
public sealed class TcObstacle : Component
{
    /// <summary>From this level of difficulty on, the ring grows and shrinks.</summary>
    const int FirstPulsingLevel = 6;

    const float EntranceSeconds = 0.3f;
    const float LeaveSeconds = 0.7f;

    /// <summary>Level of difficulty, starting at 1.</summary>
    public required int difficultyLevel;

    /// <summary>Scale of the ring, without the pulse. It only changes when the ring appears and when it leaves.</summary>
    float scale = 0.8f;

    /// <summary>Degrees per second.</summary>
    public float rotationSpeed => 30 + 5 * difficultyLevel;

    /// <summary>Radians per second.</summary>
    float pulseSpeed => 1 + 0.2f * difficultyLevel;

    protected override void OnCreate()
    {
        Node.LocalAngle = Random.Range(0, 360);
        this.Animate(from: scale, to: 1, EntranceSeconds, newScale => scale = newScale).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        var isClockwise = Node.GetInParents<TcGameManager>()!.rotateCounterClockwise; // The name says the opposite.
        var direction = isClockwise ? -1 : 1;
        Node.LocalAngle += direction * rotationSpeed * Time.Delta;
        var isPulsing = difficultyLevel >= FirstPulsingLevel;
        var pulse = isPulsing ? 0.1f * MathF.Sin(Time.AnimationNow * pulseSpeed) : 0;
        Node.UniformScale = scale * (1 + pulse);
    }

    /// <summary>Fades the ring out to make room for the next one.</summary>
    public void Leave()
    {
        foreach (var wall in Node.GetAllInChildren<Collider>()) wall.IsEnabled = false;
        this.StopTweens();
        this.FadeTo(0, LeaveSeconds);
        this.Animate(from: scale, to: 1.6f, LeaveSeconds, newScale => scale = newScale).Then(Node.Destroy);
    }
}
