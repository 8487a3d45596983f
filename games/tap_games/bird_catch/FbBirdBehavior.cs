namespace Whale.TapGames.BirdCatch;

/// <summary>A bird that keeps changing its direction to stay away from the plane.</summary>
public sealed class FbBirdBehavior : Component
{
    const float directionChangeTime = 0.7f;

    static readonly Vector2[] CARDINAL_DIRECTIONS =
        [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(0.707f, 0.707f), new(-0.707f, 0.707f), new(0.707f, -0.707f), new(-0.707f, -0.707f)];

    /// <summary>Area in which the birds fly, below the counters and the back button.</summary>
    public static readonly Rect Field = new(new(-5.2f, -2.65f), new(5.2f, 1.5f));

    /// <summary>Upper right corner of the joystick area. Birds avoid this area, because they are hard to see behind the joystick.</summary>
    static readonly Vector2 Corner = new(-3.2f, -0.7f);

    /// <summary>Units per second.</summary>
    const float minSpeed = 1, maxSpeed = 3;

    /// <summary>Birds avoid the plane this many times more strongly than they avoid each other.</summary>
    const float BirdDistanceFactor = 3;

    public Node wing;

    FbPlayerController plane = null!;
    Vector2 velocity;

    public void Begin(FbPlayerController plane) => this.plane = plane;

    protected override void OnStart()
    {
        Every(directionChangeTime, ChangeDirection, first: 0);
        wing.LocalAngle = 35;
        wing.TurnBy(-80, 0.16f).Ease(Ease.InOut).PingPong().Repeat();
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    void ChangeDirection()
    {
        var speed = Random.Range(minSpeed, maxSpeed);
        velocity = CARDINAL_DIRECTIONS.Select(direction => direction * speed).MaxBy(Distance);

        float Distance(Vector2 direction)
        {
            var position = Vector2.Clamp(Node.Position2D + direction * directionChangeTime, Field.Min, Field.Max);
            if (position.X < Corner.X && position.Y < Corner.Y) return 0;
            var others = Node.Parent!.GetAllInChildren<FbBirdBehavior>().Where(bird => bird != this);
            return plane.Track.Select(passed => Vector2.Distance(passed, position))
                .Concat(others.Select(bird => Vector2.Distance(bird.Node.Position2D, position) * BirdDistanceFactor)).Min();
        }
    }

    protected override void OnUpdate()
    {
        var position = Node.Position2D + velocity * Time.Delta;
        Node.Position2D = Vector2.Clamp(position, Field.Min, Field.Max);
        if (Node.Position2D.X != position.X) velocity.X = -velocity.X;
        if (Node.Position2D.Y != position.Y) velocity.Y = -velocity.Y;
        if (velocity.X != 0) Node.FindChild("Look")!.LocalScale = new(MathF.Sign(velocity.X), 1, 1);
    }
}
