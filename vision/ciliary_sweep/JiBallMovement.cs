using Whale.Vision.Following;

namespace Whale.Vision.CiliarySweep;

/// <summary>Sweeps from side to side at an even speed. Each training begins at the left end.</summary>
public sealed class JiBallMovement : MovingBall
{
    /// <summary>Units a second.</summary>
    public float moveSpeed = 2;

    /// <summary>Its middle is where the ball is laid out.</summary>
    const float lineLength = 8;

    Vector2[] ends = [];
    int target;

    protected override void OnCreate()
    {
        var reach = new Vector2(lineLength / 2, 0);
        ends = [Node.Position2D - reach, Node.Position2D + reach];
    }

    public override void StartMovement()
    {
        base.StartMovement();
        (Node.Position2D, target) = (ends[0], 1);
    }

    protected override void Move() => Node.Position2D = ends.Walk(Node.Position2D, ref target, moveSpeed * Time.Delta);
}
