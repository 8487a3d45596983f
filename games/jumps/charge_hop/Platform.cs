namespace Whale.Jumps.ChargeHop;

/// <summary>A block that rises out of the sea.</summary>
public sealed class Platform : Component
{
    public const float SeaLevel = -2.2f;

    const float RiseSeconds = 0.7f;

    /// <summary>Half a foot may stand over the edge.</summary>
    const float Edge = 0.15f;

    static readonly Vector3 Depth = new(0, 4, 0);

    /// <summary>The middle of its top.</summary>
    public required Vector3 Place { get; init; }

    public required float Width { get; init; }

    /// <summary>Whether the rabbit has been here.</summary>
    public bool IsReached { get; set; }

    protected override void OnCreate()
    {
        var block = Node.AddChild("Block");
        block.LocalScale = new(Width, 1, Width);
        block.Add(new Model { Mesh = Random.Pick(Props.Blocks) });
    }

    public bool Holds(Vector3 place)
    {
        var way = Vector3.Abs(place - Place);
        return MathF.Max(way.X, way.Z) < Width / 2 + Edge;
    }

    public void Rise()
    {
        Node.Position = Place - Depth;
        this.MoveTo3D(Place, RiseSeconds).Ease(Ease.OutBack);
    }

    public void Sink() => this.MoveTo3D(Place - Depth, RiseSeconds).Ease(Ease.In).Then(Node.Destroy);
}
