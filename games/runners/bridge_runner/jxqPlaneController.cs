namespace Whale.Runners.BridgeRunner;

/// <summary>A plank of the bridge. It may slide from side to side until it is stopped.</summary>
public sealed class jxqPlaneController : Component
{
    static readonly Color Sliding = Color.Hex("#FF9A7A");

    float sweepSeconds;
    float time;
    float amplitude;

    /// <summary>Whether this plank is a corner, where the runner turns.</summary>
    public bool isTheLastPlane;

    /// <summary>Direction in which the runner crosses the plank.</summary>
    public required Vector3 Direction { get; init; }

    public required Model Look { get; init; }

    /// <summary>The plank's position on the centre line of the bridge.</summary>
    public Vector3 Home { get; private set; }

    public bool IsMoving { get; private set; }

    public bool IsVisible => new Rect(default, Screen.Size).Contains(World.Pointer.ScreenPositionOf(Node));

    /// <summary>Number of groups of sliding planks on the bridge, up to and including this plank.</summary>
    public required int GroupCount { get; init; }

    /// <summary>Whether the runner has already stepped on this plank.</summary>
    public bool IsPassed { get; set; }

    /// <summary>Distance from the centre line of the bridge. Positive to the right, negative to the left.</summary>
    public float Deviation => Vector3.Dot(Node.Position - Home, Side);

    Vector3 Side => Vector3.Cross(Vector3.UnitY, Direction);

    protected override void OnCreate() => Home = Node.Position;

    /// <param name="amplitude">Maximum distance to each side.</param>
    /// <param name="seconds">Seconds for a slide in one direction. The slide back takes just as long.</param>
    public void Move(float amplitude, float seconds, bool beginsLeft)
    {
        this.amplitude = amplitude;
        (sweepSeconds, time, IsMoving) = (seconds, beginsLeft ? seconds : 0, true);
        Look.Tint = Sliding;
    }

    public void Stop(bool isPerfect)
    {
        IsMoving = false;
        if (isPerfect) Node.Position = Home;
        Look.ColorTo(Theme.White, 0.2f);
        Look.Animate(1, 0, 0.25f, left => Node.Position = Node.Position with { Y = -0.35f * MathF.Sin(left * MathF.PI) });
    }

    public bool IsAhead(Vector3 runner) => DistanceFrom(runner) > 0;

    /// <summary>Whether the runner is about to step on this plank.</summary>
    public bool IsNext(Vector3 runner) => DistanceFrom(runner) is > 0 and < 1.5f;

    /// <summary>Distance from the runner to the near edge of the plank.</summary>
    float DistanceFrom(Vector3 runner) => Vector3.Dot(Node.Position - runner, Direction) - Bridge.Length / 2;

    public bool Covers(Vector3 position)
    {
        var away = position - Node.Position;
        return MathF.Abs(Vector3.Dot(away, Direction)) <= Bridge.Length / 2 + 0.01f && MathF.Abs(Vector3.Dot(away, Side)) <= Bridge.Width / 2;
    }

    protected override void OnUpdate()
    {
        if (!IsMoving) return;
        time += Time.Delta;
        var fraction = time / sweepSeconds % 2;
        Node.Position = Home + Side * amplitude * (1 - 2 * MathF.Abs(1 - fraction));
    }
}
