using Whale.Vision.Following;

namespace Whale.Vision.PursuitSquare;

/// <summary>Moves the ball clockwise around the square, a little outside its edges, at a constant speed.</summary>
public sealed class YaDotMovement : Component
{
    public Box squareTransform;

    /// <summary>Speed of the ball in screen points per second.</summary>
    public float moveSpeed = 100;

    const float pathOffset = 30;
    const int pathPointsPerEdge = 20;
    public bool isMoving;

    int currentPointIndex;

    public Vector2[] PathPoints { get; private set; } = [];

    protected override void OnCreate()
    {
        CalculatePathPoints();
        ResetPosition();
    }

    protected override void OnUpdate()
    {
        if (isMoving) Position = PathPoints.Walk(Position, ref currentPointIndex, moveSpeed * Time.Delta);
    }

    /// <summary>Moves the ball back to the top left corner.</summary>
    public void ResetPosition()
    {
        (Position, currentPointIndex) = (PathPoints[0], 0);
    }

    void CalculatePathPoints()
    {
        var (x, y) = (squareTransform.Size.X / 2 + pathOffset, squareTransform.Size.Y / 2 + pathOffset);
        Vector2[] corners = [new(-x, y), new(x, y), new(x, -y), new(-x, -y)];
        PathPoints = new Vector2[4 * pathPointsPerEdge];
        for (var i = 0; i < PathPoints.Length; i++)
        {
            var (edge, step) = Math.DivRem(i, pathPointsPerEdge);
            PathPoints[i] = Vector2.Lerp(corners[edge], corners[(edge + 1) % 4], (float)step / pathPointsPerEdge);
        }
    }

    Vector2 Position
    {
        get => Node.LocalPosition2D;
        set => Node.LocalPosition2D = value;
    }
}
