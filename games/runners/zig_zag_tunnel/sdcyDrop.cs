namespace Whale.Runners.ZigZagTunnel;

/// <summary>A drop of water that bobs above the path until the ball takes it.</summary>
public sealed class sdcyDrop : Component
{
    /// <summary>Average height above the path.</summary>
    const float Height = 0.5f;

    /// <summary>Distance by which the drop moves up and down from its average height.</summary>
    const float BobHeight = 0.12f;

    static readonly Material Wet = new() { Shine = 0.9f, SelfIllumination = 0.5f };

    /// <summary>Position on the ground.</summary>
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

    protected override void OnUpdate()
    {
        // The drop moves up and down once per second.
        var phase = (float)(Time.Now % 1 * Math.Tau);
        Node.Position = Node.Position with { Y = Height + BobHeight * MathF.Sin(phase) };
    }
}
