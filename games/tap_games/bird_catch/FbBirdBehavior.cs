namespace Whale.TapGames.BirdCatch;

/// <summary>Flies another way every two seconds, and turns back at the edge of the field. The birds of later rounds fly away from the plane.</summary>
public sealed class FbBirdBehavior : Component
{
    const float directionChangeTime = 2;

    static readonly Vector2[] CARDINAL_DIRECTIONS =
        [new(1, 0), new(-1, 0), new(0, 1), new(0, -1), new(0.707f, 0.707f), new(-0.707f, 0.707f), new(0.707f, -0.707f), new(-0.707f, -0.707f)];

    /// <summary>From the middle of the field to its edges.</summary>
    public static readonly Vector2 Boundary = new(6, 3);

    /// <summary>Units a second.</summary>
    const float minSpeed = 1, maxSpeed = 3;

    public Node wing;

    Node plane = null!;
    int wariness;
    Vector2 velocity;

    /// <summary>Of so many ways that come to its mind it takes the one that leads away best.</summary>
    public void Begin(Node plane, int wariness) => (this.plane, this.wariness) = (plane, wariness);

    protected override void OnStart()
    {
        Every(directionChangeTime, ChangeDirection, first: 0);
        wing.Angle = 35;
        wing.TurnBy(-80, 0.16f).Ease(Ease.InOut).Swing().Repeat();
        Node.Zoom = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
    }

    void ChangeDirection()
    {
        var away = Node.Position2D - plane.Position2D;
        velocity = Enumerable.Range(0, wariness).Select(_ => Random.Pick(CARDINAL_DIRECTIONS)).MaxBy(way => Vector2.Dot(way, away)) * Random.Range(minSpeed, maxSpeed);
    }

    protected override void OnUpdate()
    {
        var place = Node.Position2D + velocity * Time.Delta;
        if (MathF.Abs(place.X) > Boundary.X) velocity.X = -velocity.X;
        if (MathF.Abs(place.Y) > Boundary.Y) velocity.Y = -velocity.Y;
        Node.Position2D = Vector2.Clamp(place, -Boundary, Boundary);
        if (velocity.X != 0) Node.Child("Look")!.LocalScale = new(MathF.Sign(velocity.X), 1, 1);
    }
}
