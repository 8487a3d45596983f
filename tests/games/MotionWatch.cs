namespace Whale.Tests.Games;

/// <summary>Finds visible objects that stop many times per second. They seem to judder.</summary>
sealed class MotionWatch : Component
{
    /// <summary>An object that moves only with each step of physics stops 50 times per second.</summary>
    const int MaxStopsPerSecond = 20;

    /// <summary>A smaller distance between two frames isn't visible. Rounding errors can cause it.</summary>
    const float MinDistance = 0.0001f;

    /// <summary>The same for the UI, whose unit is a screen point.</summary>
    const float MinDistanceInPoints = 0.01f;

    /// <summary>A point of each object that also moves when the object turns or grows, in the space of the object.</summary>
    static readonly Vector3 Corner = new(1, 1, 0);

    readonly Dictionary<Node, Motion> motions = [];

    /// <summary>Frames per second.</summary>
    public required int UpdateRate { get; init; }

    public HashSet<string> JudderingObjects { get; } = [];

    /// <param name="Corner">World position of the object's corner in the last frame.</param>
    /// <param name="Stops">How often the object has stopped in this second.</param>
    readonly record struct Motion(Vector3 Corner, bool IsMoving, int Stops);

    protected override void OnLateUpdate()
    {
        var isNewSecond = Time.Frame % UpdateRate == 0;
        var nodes = World.FindAll<Drawable>().Select(drawable => drawable.Node).Distinct();
        foreach (var node in nodes)
        {
            var previous = motions.GetValueOrDefault(node);
            var corner = Vector3.Transform(Corner, node.LocalToWorld);
            var minDistance = node.GetInParents<Canvas>() is not null ? MinDistanceInPoints : MinDistance;
            var isMoving = Vector3.Distance(corner, previous.Corner) > minDistance;
            var stops = isNewSecond ? 0 : previous.Stops;
            if (previous.IsMoving && !isMoving) stops++;
            motions[node] = new(corner, isMoving, stops);
            if (stops > MaxStopsPerSecond) JudderingObjects.Add($"{node}");
        }
    }
}
