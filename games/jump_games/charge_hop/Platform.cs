namespace Whale.Jumps.ChargeHop;

/// <summary>A block that rises out of the sea.</summary>
public sealed class Platform : Component
{
    public const float SeaLevel = -2.2f;

    const float RiseSeconds = 0.7f;

    /// <summary>Smallest distance between the rabbit and the edge of its block.</summary>
    const float EdgeMargin = 0.3f;

    /// <summary>A hop succeeds if it ends within this distance of the area where the rabbit can stand.</summary>
    float Tolerance => Width - 1.2f + EdgeMargin;

    static readonly Vector3 Depth = new(0, 4, 0);

    /// <summary>Centre of the top face.</summary>
    public required Vector3 Position { get; init; }

    public required float Width { get; init; }

    /// <summary>Whether the rabbit has already been on this block.</summary>
    public bool IsReached { get; set; }

    protected override void OnCreate()
    {
        var block = Node.AddChild("Block");
        block.LocalScale = new(Width, 1, Width);
        block.Add(new Model { Mesh = Random.Pick(Props.Blocks) });
    }

    /// <summary>Clamps a position to the area of this block where the rabbit can stand.</summary>
    public Vector3 Nearest(Vector3 position)
    {
        var half = new Vector3(Width / 2 - EdgeMargin, 0, Width / 2 - EdgeMargin);
        return Vector3.Clamp(position, Position - half, Position + half);
    }

    /// <summary>Returns the distance from a position to the closest point where the rabbit can stand.</summary>
    public float DistanceTo(Vector3 position) => Vector3.Distance(position, Nearest(position));

    public bool Holds(Vector3 position) => DistanceTo(position) < Tolerance;

    public void Rise()
    {
        Node.Position = Position - Depth;
        this.MoveToLocal3D(Position, RiseSeconds).Ease(Ease.OutBack);
    }

    public void Sink() => this.MoveToLocal3D(Position - Depth, RiseSeconds).Ease(Ease.In).Then(Node.Destroy);
}
