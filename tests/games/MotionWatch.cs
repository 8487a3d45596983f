namespace Whale.Tests.Games;

/// <summary>Finds visible objects that stop many times per second. They seem to judder.</summary>
sealed class MotionWatch : Component
{
    /// <summary>An object that moves only with each step of physics stops 50 times per second.</summary>
    const int MaxStopsPerSecond = 20;

    readonly Dictionary<Node, Motion> motions = [];

    /// <summary>Frames per second.</summary>
    public required int UpdateRate { get; init; }

    public HashSet<string> JudderingObjects { get; } = [];

    /// <param name="Stops">How often the object has stopped in this second.</param>
    readonly record struct Motion(Matrix4x4 Pose, bool IsMoving, int Stops);

    protected override void OnLateUpdate()
    {
        var isNewSecond = Time.Frame % UpdateRate == 0;
        var nodes = World.FindAll<Drawable>().Select(drawable => drawable.Node).Distinct();
        foreach (var node in nodes)
        {
            var previous = motions.GetValueOrDefault(node);
            var isMoving = node.LocalToWorld != previous.Pose;
            var stops = isNewSecond ? 0 : previous.Stops;
            if (previous.IsMoving && !isMoving) stops++;
            motions[node] = new(node.LocalToWorld, isMoving, stops);
            if (stops > MaxStopsPerSecond) JudderingObjects.Add($"{node}");
        }
    }
}
