namespace Whale.Jumps.ChargeHop;

/// <summary>A block that rises out of the sea.</summary>
public sealed class Platform : Component
{
    /// <summary>Height of the sea. The tops of the blocks are at height 0.</summary>
    public const float SeaLevel = -2.2f;

    /// <summary>Seconds that a block takes to rise or sink.</summary>
    const float RiseSeconds = 0.7f;

    /// <summary>Smallest distance between the rabbit and the edge of its block.</summary>
    const float EdgeMargin = 0.3f;

    /// <summary>Offset from a block's usual position to its position below the sea.</summary>
    static readonly Vector3 OffsetBelowSea = new(0, -4, 0);

    /// <summary>Centre of the top face when the block has risen.</summary>
    public required Vector3 Position { get; init; }

    public required float Width { get; init; }

    /// <summary>
    /// The longer the rabbit crouches, the further it hops. When the hop would end in the middle of this block, its length stays the same
    /// for this many seconds. Otherwise, a child who reacts to the landing mark would release the button too late.
    /// </summary>
    public required float ChargePause { get; init; }

    /// <summary>Whether the rabbit has already been on this block.</summary>
    public bool IsReached { get; set; }

    /// <summary>
    /// A hop may end this far beyond the edge of the block. This makes the start easy: it is 0.5 for a block whose width is 1.9, and 0 for
    /// one whose width is 1.4.
    /// </summary>
    float MaxOvershoot => MathF.Max(0, Width - 1.4f);

    /// <summary>A hop succeeds if it ends this close to the area where the rabbit can stand, which is smaller than the block.</summary>
    float Tolerance => MaxOvershoot + EdgeMargin;

    protected override void OnCreate()
    {
        var block = Node.AddChild("Block");
        block.LocalScale = new(Width, 1, Width);
        block.Add(new Model { Mesh = Random.Pick(Props.Blocks) });
    }

    public void Rise()
    {
        Node.Position = Position + OffsetBelowSea;
        this.MoveToLocal3D(Position, RiseSeconds).Ease(Ease.OutBack);
    }

    public void Sink() => this.MoveToLocal3D(Position + OffsetBelowSea, RiseSeconds).Ease(Ease.In).Then(Node.Destroy);

    /// <summary>Whether a hop that ends at this position succeeds.</summary>
    public bool Holds(Vector3 position) => DistanceTo(position) < Tolerance;

    /// <summary>Returns the distance from a position to the closest point where the rabbit can stand.</summary>
    public float DistanceTo(Vector3 position) => Vector3.Distance(position, Nearest(position));

    /// <summary>Clamps a position to the area of this block where the rabbit can stand.</summary>
    public Vector3 Nearest(Vector3 position)
    {
        var maxOffset = Width / 2 - EdgeMargin;
        var centerToCorner = new Vector3(maxOffset, 0, maxOffset);
        return Vector3.Clamp(position, Position - centerToCorner, Position + centerToCorner);
    }
}
