namespace Whale.Runners.ZigZagTunnel;

/// <summary>The ball, which rolls diagonally to the left or to the right.</summary>
public sealed class sdcyPlayer : Component
{
    /// <summary>Radius of the visible ball.</summary>
    const float Radius = 0.48f;

    /// <summary>
    /// Radius of the ball for collisions. It is smaller than the visible ball, so that a light touch of the bushes doesn't end the run.
    /// </summary>
    public float collisionSize = 0.32f;

    /// <summary>The visible ball.</summary>
    Node look = null!;

    /// <summary>Position on the ground.</summary>
    public Vector2 Position
    {
        get => new(Node.Position.X, Node.Position.Z);
        set => Node.Position = new(value.X, Radius, value.Y);
    }

    public Vector2 Direction { get; private set; }

    protected override void OnCreate()
    {
        Node.Add(new GroundShadow { Width = Radius * 2.6f, Ground = 0.03f });
        look = Node.AddChild("Look");
        look.UniformScale = Radius * 2;
        look.Add(new Model { Mesh = Mesh.Sphere });
        look.Add<Rolling>();
    }

    /// <summary>Changes the ball's pattern.</summary>
    public void Dress(BallKind kind) => look.Get<Model>()!.Material = kind.Surface;

    /// <summary>Puts the ball at the start of the path.</summary>
    public void Prepare()
    {
        this.StopTweens();
        Position = default;
        Direction = Corridor.ToLeft;
    }

    public void Turn() => Direction = Direction == Corridor.ToLeft ? Corridor.ToRight : Corridor.ToLeft;

    /// <summary>Makes the ball bounce back from the bushes.</summary>
    public void Rebound()
    {
        const float reboundDistance = 1.1f;
        const float hopHeight = 1.4f;
        var start = Position;
        var direction = -Direction;
        this.Animate(0, 1, seconds: 0.6f, progress =>
        {
            Position = start + direction * progress * reboundDistance;
            // The ball hops twice, and the second time lower.
            var height = MathF.Abs(MathF.Sin(progress * MathF.Tau)) * (1 - progress) * hopHeight;
            Node.Position = Node.Position with { Y = Radius + height };
        });
    }
}
