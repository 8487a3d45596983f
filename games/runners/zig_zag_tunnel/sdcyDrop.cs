namespace Whale.Runners.ZigZagTunnel;

/// <summary>A drop of water that bobs above the path until the ball takes it.</summary>
public sealed class sdcyDrop : Component
{
    static readonly Material Wet = new() { Shine = 0.9f, SelfIllumination = 0.5f };

    const float Height = 0.5f;

    public const float collisionSize = 0.45f;

    public Vector2 Position
    {
        get => new(Node.Position.X, Node.Position.Z);
        set => Node.Position = new(value.X, Height, value.Y);
    }

    protected override void OnCreate()
    {
        Node.Add(new Model { Mesh = Props.Drop, Material = Wet });
        Node.Add(new GroundShadow { Width = 0.7f, Ground = 0.03f });
    }

    protected override void OnUpdate() =>
        Node.Position = Node.Position with { Y = Height + 0.12f * MathF.Sin((float)(Time.Now % 1 * Math.Tau)) };
}
