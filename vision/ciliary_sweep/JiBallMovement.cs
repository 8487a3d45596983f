using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Moves the ball from side to side at a constant speed. Each training phase starts at the left end.</summary>
public sealed class JiBallMovement : MovingBall
{
    /// <summary>Speed of the ball in units per second.</summary>
    public float moveSpeed = 2;

    /// <summary>Length of the ball's path. The path is centred on the ball's initial position.</summary>
    public float lineLength = 8;

    /// <summary>Whether the ball turns back as soon as it reaches an end of its path. Otherwise, it waits for the next frame.</summary>
    public bool smoothMovement = true;

    /// <summary>The left and the right end of the path.</summary>
    Vector2[] ends = [];

    /// <summary>Index of the end to which the ball is moving: 0 for the left one, 1 for the right one.</summary>
    int targetEnd;

    // If the scene sets both nodes, the ball moves from the x of one to the x of the other, and `lineLength` has no effect.
    public Node? leftPoint { get; init; }
    public Node? rightPoint { get; init; }

    /// <summary>A line that becomes as long as the path, to show it.</summary>
    public RoundedPanel? line { get; init; }

    internal float leftBoundary => ends[0].X;
    internal float rightBoundary => ends[1].X;

    protected override void OnCreate()
    {
        var start = Node.Position2D;
        if (leftPoint && rightPoint)
        {
            ends = [start with { X = leftPoint.Position2D.X }, start with { X = rightPoint.Position2D.X }];
        }
        else
        {
            var halfLine = new Vector2(lineLength / 2, 0);
            ends = [start - halfLine, start + halfLine];
        }

        if (!line) return;
        line.Node.Position2D = (ends[0] + ends[1]) / 2;
        line.Size = line.Size with { X = rightBoundary - leftBoundary };
    }

    public override void StartMovement()
    {
        base.StartMovement();
        Node.Position2D = ends[0];
        targetEnd = 1;
    }

    protected override void Move()
    {
        var distance = moveSpeed * Time.Delta;
        var distanceToEnd = Vector2.Distance(Node.Position2D, ends[targetEnd]);
        if (!smoothMovement) distance = MathF.Min(distance, distanceToEnd);
        Node.Position2D = Node.Position2D.MovedAlong(ends, ref targetEnd, distance);
    }
}
