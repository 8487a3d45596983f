using Whale.Vision.Following;

namespace Whale.Vision.EyeMusclePath;

/// <summary>
/// Moves the ball from point to point at a constant speed, with a flash at each point. After a rest, the ball continues where it stopped.
/// </summary>
public sealed class ZhBallMovement : MovingBall
{
    const float FlashSeconds = 0.1f;

    /// <summary>Speed of the ball in units per second.</summary>
    public float moveSpeed = 1.2f;

    /// <summary>Corners of the path: the ball moves right, diagonally down, up, and diagonally back to the start.</summary>
    public Vector2[] pathPoints = [new(-2.8f, 0), new(2.8f, 0), new(0, -2.8f), new(0, 2.8f)];

    int currentTargetIndex = 1;
    Ball? ball;

    /// <summary>Colour of the ball between two flashes.</summary>
    Color color;

    protected override void OnStart()
    {
        Node.Position2D = pathPoints[0];
        ball = Node.Get<Ball>();
        if (ball) color = ball.Color;
    }

    protected override void Move()
    {
        var previousTargetIndex = currentTargetIndex;
        Node.Position2D = Node.Position2D.MovedAlong(pathPoints, ref currentTargetIndex, moveSpeed * Time.Delta);
        var hasReachedPoint = currentTargetIndex != previousTargetIndex;
        if (hasReachedPoint) Flash();
    }

    /// <summary>Turns the ball white, and lets it fade back to its usual colour within <see cref="FlashSeconds"/>.</summary>
    void Flash()
    {
        if (!ball) return;
        ball.Color = Color.White;
        ball.Animate(0, 1, FlashSeconds, progress => ball.Color = Color.Lerp(Color.White, color, progress)).Ease(Ease.Linear);
    }
}
