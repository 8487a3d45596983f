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
        foreach (var side in (ReadOnlySpan<int>)[-1, 1]) AddSwimmer(side * Random.Range(4.5f, 7f));
    }

    /// <summary>Somebody who looks on from the left or the right.</summary>
    void AddSwimmer(float way)
    {
        var swimmer = Node.AddChild("Swimmer");
        (swimmer.LocalPosition, swimmer.LocalRotation) = (new(way, SeaLevel + 0.5f, -way), Angles.Turn(0, 45, 0));
        swimmer.Sprite(Random.Pick(Props.Swimmers), 1.8f).IsMirrored = way < 0;
        swimmer.MoveBy(new(0, 0.2f), Random.Range(0.8f, 1.3f)).Ease(Ease.InOut).Swing().Repeat();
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
