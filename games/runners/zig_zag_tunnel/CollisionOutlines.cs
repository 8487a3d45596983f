namespace Whale.Runners.ZigZagTunnel;

/// <summary>Shows authors which shapes collide. The game calculates this itself, so it has no colliders.</summary>
public sealed class CollisionOutlines : Component, IOutlined
{
    public required sdcyGameManager Game { get; init; }

    public IEnumerable<Vector3[]> Outlines
    {
        get
        {
            yield return Circle(Game.player.Position, Game.player.collisionSize);
            foreach (var drop in World.FindAll<sdcyDrop>()) yield return Circle(drop.Position, Game.dropCollisionSize);
            var corners = Game.garden.Corridor.Corners;
            foreach (var (start, end) in corners.Zip(corners.Skip(1)))
            {
                yield return [OnGround(start.Left), OnGround(end.Left)];
                yield return [OnGround(start.Right), OnGround(end.Right)];
            }
        }
    }

    static Vector3[] Circle(Vector2 center, float radius)
    {
        var circle = Angles.Circle(radius);
        return [.. circle.Select(point => OnGround(center + point))];
    }

    static Vector3 OnGround(Vector2 position) => new(position.X, 0, position.Y);
}
