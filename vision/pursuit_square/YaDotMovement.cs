using Whale.Vision.Following;

namespace Whale.Vision.PursuitSquare;

/// <summary>Moves the ball clockwise around the square, a little outside its edges, at a constant speed.</summary>
public sealed class YaDotMovement : Component, IWatched
{
    /// <summary>Speed of the ball in screen points per second.</summary>
    public float moveSpeed = 100;

    /// <summary>Distance between the square and the path, in screen points.</summary>
    public float pathOffset = 30;

    /// <summary>Number of points that describe each edge of the path.</summary>
    public int pathPointsPerEdge = 20;

    /// <summary>The square around which the ball moves.</summary>
    public Box squareTransform;

    public bool isMoving;

    /// <summary>Index of the point to which the ball is moving. After the last point, the ball returns to the first one.</summary>
    int currentPointIndex;

    public Vector2[] PathPoints { get; private set; } = [];
    bool IWatched.IsMoving => isMoving;

    protected override void OnCreate()
    {
        CalculatePathPoints();
        ResetPosition();
    }

    void CalculatePathPoints()
    {
        var right = squareTransform.Size.X / 2 + pathOffset;
        var top = squareTransform.Size.Y / 2 + pathOffset;
        Vector2[] corners = [new(-right, top), new(right, top), new(right, -top), new(-right, -top)];
        PathPoints = new Vector2[corners.Length * pathPointsPerEdge];
        for (var i = 0; i < PathPoints.Length; i++)
        {
            var (edge, step) = Math.DivRem(i, pathPointsPerEdge);
            var nextCorner = corners[(edge + 1) % corners.Length];
            PathPoints[i] = Vector2.Lerp(corners[edge], nextCorner, (float)step / pathPointsPerEdge);
        }
    }

    /// <summary>Moves the ball back to the top left corner.</summary>
    public void ResetPosition()
    {
        Node.LocalPosition2D = PathPoints[0];
        currentPointIndex = 0;
    }

    protected override void OnUpdate()
    {
        if (!isMoving) return;
        Node.LocalPosition2D = Node.LocalPosition2D.MovedAlong(PathPoints, ref currentPointIndex, moveSpeed * Time.Delta);
    }
}
