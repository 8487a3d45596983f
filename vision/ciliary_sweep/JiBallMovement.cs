using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Moves the ball from side to side at a constant speed. Each training phase starts at the left end.</summary>
public sealed class JiBallMovement : MovingBall
{
    /// <summary>Length of the ball's path. The path is centred on the ball's initial position.</summary>
    internal const float lineLength = 8;

    /// <summary>Speed of the ball in units per second.</summary>
    public float moveSpeed = 2;

    /// <summary>The left and the right end of the path.</summary>
    Vector2[] ends = [];

    /// <summary>Index of the end to which the ball is moving: 0 for the left one, 1 for the right one.</summary>
    int targetEnd;

    internal float leftBoundary => ends[0].X;
    internal float rightBoundary => ends[1].X;

    protected override void OnCreate()
    {
        var halfLine = new Vector2(lineLength / 2, 0);
        ends = [Node.Position2D - halfLine, Node.Position2D + halfLine];
    }

    public override void StartMovement()
    {
        base.StartMovement();
        Node.Position2D = ends[0];
        targetEnd = 1;
    }

    protected override void Move() =>
        Node.Position2D = Node.Position2D.MovedAlong(ends, ref targetEnd, moveSpeed * Time.Delta);
}
