namespace Whale.Runners.SpeedTunnel;

/// <summary>Shows how to steer when a block is in the way.</summary>
public sealed class Lesson : Component
{
    /// <summary>Free space that the whale needs on each side.</summary>
    const float Room = 0.9f;

    /// <summary>Position along the tunnel at which a block has passed the whale.</summary>
    const float Passed = -1.5f;

    /// <summary>Position of the guide hand on the right side of the screen.</summary>
    static readonly Vector2 RightSide = new(640, -60);

    public vx_GameManager game;
    public vx_PlayerController player;

    Node side = null!;

    protected override void OnStart() => side = game.gamePanel.AddChild("Side");

    protected override void OnUpdate()
    {
        var next = game.obstacles.Node.Children.Where(IsAhead).MinBy(obstacle => obstacle.Position.Z);
        var stars = next && IsInTheWay(next) ? Stars(next) : [];
        var direction = MathF.Sign(stars.Select(star => star - player.Position).DefaultIfEmpty().MinBy(MathF.Abs));
        side.At(RightSide.X * direction, RightSide.Y);
        if (game.ShowGuideHand(direction == 0 ? null : side, isTimeToPress: true)) player.StayBetween(stars);
        else player.GoAnywhere();
    }

    static bool IsAhead(Node obstacle) => obstacle.IsActive && obstacle.Position.Z > Passed;

    bool IsInTheWay(Node obstacle)
    {
        var (position, right) = (player.Node.Position2D, player.Right * Room);
        return new[] { position, position - right, position + right }.Any(point =>
            World.Physics3D.OverlapPoint(new(point, obstacle.Position.Z)).Any(collider => collider.Node.Get<vx_ObstacleCollision>()));
    }

    /// <summary>
    /// Returns the horizontal positions of the stars that the whale can reach by moving left or right. Stars mark the gaps in an obstacle.
    /// </summary>
    float[] Stars(Node obstacle)
    {
        var (here, right) = (player.Node.Position2D, player.Right);
        return [.. obstacle.GetAllInChildren<vx_ItemPickUp>().Where(star => star.Node.IsActiveInTree).Select(star => star.Node.Position2D)
            .Where(star => MathF.Abs((star - here).X * right.Y - (star - here).Y * right.X) < 1).Select(star => Vector2.Dot(star, right))];
    }
}
