namespace Whale.Runners.SpeedTunnel;

/// <summary>Shows how to steer when a block is in the way.</summary>
public sealed class Lesson : Component
{
    /// <summary>Free space that the whale needs on each side.</summary>
    const float NeededSpace = 0.9f;

    /// <summary>Position along the tunnel at which a block has passed the whale.</summary>
    const float PassedZ = -1.5f;

    /// <summary>Position of the guide hand on the right side of the screen.</summary>
    static readonly Vector2 RightSide = new(640, -60);

    public vx_GameManager game;
    public vx_PlayerController player;

    /// <summary>The side of the screen that the guide hand touches.</summary>
    Node touchedSide = null!;

    /// <summary>The obstacle that was next in the previous frame.</summary>
    Node? previousObstacle;

    protected override void OnStart() => touchedSide = game.gamePanel.AddChild("Side");

    protected override void OnUpdate()
    {
        var nextObstacle = game.obstacles.Node.Children.Where(IsAhead).MinBy(obstacle => obstacle.Position.Z);
        if (nextObstacle != previousObstacle) player.GuidedXs = [];
        previousObstacle = nextObstacle;

        var needsToSteer = nextObstacle && IsInTheWay(nextObstacle);
        var starXs = needsToSteer ? ReachableStarXs(nextObstacle!) : [];
        var direction = DirectionToNearest(starXs);

        touchedSide.At(RightSide.X * direction, RightSide.Y);
        var needsTouch = direction != 0;
        if (needsTouch) game.ShowGuideHand(touchedSide, HandGesture.Hold);
        // A child who follows the hand may hold for too long, or tap again. At the end of slow motion, the whale suddenly swims ten times
        // as fast, and nobody can let go in time. So the whale stays at the gap until the obstacle has passed.
        var maySwimTooFar = game.IsGuided || game.slowMotion.IsOn;
        if (needsTouch && maySwimTooFar) player.GuidedXs = starXs;
    }

    static bool IsAhead(Node obstacle) => obstacle.IsActive && obstacle.Position.Z > PassedZ;

    bool IsInTheWay(Node obstacle)
    {
        var whale = player.Node.Position2D;
        // The direction to the right depends on the wall along which the whale swims.
        var spaceOnRight = player.Right * NeededSpace;
        Vector2[] neededPoints = [whale, whale - spaceOnRight, whale + spaceOnRight];
        return neededPoints.Any(IsBlocked);

        bool IsBlocked(Vector2 point)
        {
            var colliders = World.Physics3D.OverlapPoint(new(point, obstacle.Position.Z));
            return colliders.Any(collider => collider.Node.Get<vx_ObstacleCollision>());
        }
    }

    /// <summary>
    /// Returns the positions of the stars that the whale can reach by moving left or right. Stars mark the gaps in an obstacle. The
    /// positions are measured along the whale's wall, like <see cref="vx_PlayerController.WallX"/>.
    /// </summary>
    float[] ReachableStarXs(Node obstacle)
    {
        var whale = player.Node.Position2D;
        var right = player.Right;
        var stars = obstacle.GetAllInChildren<vx_ItemPickUp>().Where(star => star.Node.IsActiveInTree);
        var positions = stars.Select(star => star.Node.Position2D);
        return [.. positions.Where(IsAtWhalesHeight).Select(position => Vector2.Dot(position, right))];

        bool IsAtWhalesHeight(Vector2 position)
        {
            var offset = position - whale;
            // The cross product is the part of the offset that is perpendicular to the whale's movement.
            var heightDifference = MathF.Abs(offset.X * right.Y - offset.Y * right.X);
            return heightDifference < 1;
        }
    }

    /// <summary>Returns the direction from the whale to the nearest star: -1 for left, 1 for right, or 0 if there is no star.</summary>
    int DirectionToNearest(float[] starXs)
    {
        if (starXs.Length == 0) return 0;
        var offsets = starXs.Select(starX => starX - player.WallX);
        var nearestOffset = offsets.MinBy(MathF.Abs);
        return MathF.Sign(nearestOffset);
    }
}
