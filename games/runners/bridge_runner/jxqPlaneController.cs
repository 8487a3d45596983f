namespace Whale.Runners.BridgeRunner;

/// <summary>
/// A plank of the bridge, which some names here call a plane. It may slide from side to side until it is stopped.
/// </summary>
public sealed class jxqPlaneController : Component
{
    /// <summary>Early in a run, the runner waits at this distance from a sliding plank.</summary>
    const float WaitingDistance = 1.5f;

    /// <summary>Distance by which a plank dips when it is stopped.</summary>
    const float DipDistance = 0.35f;

    /// <summary>Tolerance for rounding errors at the edge between two planks.</summary>
    const float EdgeTolerance = 0.01f;

    /// <summary>Distance between the runner's middle and its feet. One foot on the plank is enough.</summary>
    const float FootOffset = 0.4f;

    static readonly Color SlidingColor = Color.Hex("#FF9A7A");

    /// <summary>Seconds for a slide from one side to the other.</summary>
    float slideSeconds;

    /// <summary>Seconds since the plank was at its left end.</summary>
    float time;

    /// <summary>Maximum distance from <see cref="Home"/> to each side.</summary>
    float amplitude;

    /// <summary>Whether this plank is the last one of a straight section. It is a corner, where the runner turns.</summary>
    public bool isTheLastPlane;

    /// <summary>Direction in which the runner crosses the plank.</summary>
    public required Vector3 Direction { get; init; }

    public required Model Look { get; init; }

    /// <summary>Number of groups of sliding planks from the start of the run up to this plank.</summary>
    public required int GroupsSoFar { get; init; }

    /// <summary>The plank's position on the centre line of the bridge.</summary>
    public Vector3 Home { get; private set; }

    public bool IsMoving { get; private set; }

    /// <summary>Whether the runner has already stepped on this plank.</summary>
    public bool IsPassed { get; set; }

    /// <summary>Whether the plank is on the screen, and not behind the counters and the clock.</summary>
    public bool IsVisible => VisibleArea.ScreenBelowCounters.Contains(World.Viewport.ScreenPositionOf(Node));

    /// <summary>Offset from the centre line of the bridge. Positive to the right, negative to the left.</summary>
    public float Deviation => Vector3.Dot(Node.Position - Home, Side);

    /// <summary>Direction to the right, as seen by the runner.</summary>
    Vector3 Side => Vector3.Cross(Vector3.UnitY, Direction);

    protected override void OnCreate() => Home = Node.Position;

    /// <summary>Starts to slide the plank from side to side.</summary>
    /// <param name="amplitude">Maximum distance to each side.</param>
    /// <param name="seconds">Seconds for a slide in one direction. The slide back takes just as long.</param>
    public void Move(float amplitude, float seconds, bool startsOnRight)
    {
        this.amplitude = amplitude;
        slideSeconds = seconds;
        time = startsOnRight ? seconds : 0;
        IsMoving = true;
        Look.Tint = SlidingColor;
    }

    protected override void OnUpdate()
    {
        if (!IsMoving) return;
        time += Time.Delta;
        // 0 at the left end, 1 at the right end, and nearly 2 when the plank is back on the left.
        var progress = time / slideSeconds % 2;
        // -1 at the left end, 1 at the right end.
        var deviationFraction = 1 - 2 * MathF.Abs(1 - progress);
        Node.Position = Home + Side * amplitude * deviationFraction;
    }

    /// <param name="isPerfect">Whether the plank snaps to the centre line of the bridge.</param>
    public void Stop(bool isPerfect)
    {
        IsMoving = false;
        if (isPerfect) Node.Position = Home;
        Look.ColorTo(Theme.White, 0.2f);
        Look.Animate(from: 1, to: 0, seconds: 0.25f, Dip);
    }

    /// <summary>Lowers the plank and raises it again.</summary>
    /// <param name="remainingFraction">
    /// Falls from 1 to 0. At 0, the sine is exactly 0, so the plank ends at its old height. At 1 it isn't, because π is rounded.
    /// </param>
    void Dip(float remainingFraction)
    {
        var y = Home.Y - DipDistance * MathF.Sin(remainingFraction * MathF.PI);
        Node.Position = Node.Position with { Y = y };
    }

    public bool IsAheadOf(Vector3 runnerPosition) => OffsetFrom(runnerPosition) > 0;

    /// <summary>Whether the runner is about to step on this plank.</summary>
    public bool IsDirectlyAheadOf(Vector3 runnerPosition) => OffsetFrom(runnerPosition) is > 0 and < WaitingDistance;

    /// <summary>Returns the offset from the runner to the near edge of the plank. It is negative behind that edge.</summary>
    float OffsetFrom(Vector3 runnerPosition) => Vector3.Dot(Node.Position - runnerPosition, Direction) - Bridge.PlankLength / 2;

    /// <summary>Whether a position is on the plank. Ignores its height.</summary>
    public bool Covers(Vector3 position)
    {
        var offset = position - Node.Position;
        var isWithinLength = MathF.Abs(Vector3.Dot(offset, Direction)) <= Bridge.PlankLength / 2 + EdgeTolerance;
        var isWithinWidth = MathF.Abs(Vector3.Dot(offset, Side)) <= Bridge.Width / 2 + FootOffset;
        return isWithinLength && isWithinWidth;
    }
}
