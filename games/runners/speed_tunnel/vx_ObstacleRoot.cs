namespace Whale.Runners.SpeedTunnel;

/// <summary>Moves an obstacle through the tunnel. The object is reused, and can show any kind of obstacle.</summary>
public sealed class vx_ObstacleRoot : Component
{
    /// <summary>
    /// Speed of an obstacle in units per second, before it is multiplied by <see cref="vx_ObstaclesManager.SpeedMultiplier"/> and by the
    /// level's speed.
    /// </summary>
    public const float BaseSpeed = 5;

    /// <summary>Position along the tunnel at which an obstacle is far enough behind the whale to disappear.</summary>
    const float EndZ = -6;

    public vx_GameManager game;
    public vx_ObstaclesManager obstacles;

    /// <summary>One obstacle of each kind. Only one of them is visible.</summary>
    vx_Obstacle[] AllObstacles = [];

    /// <summary>All stars of <see cref="AllObstacles"/>, even of the hidden ones.</summary>
    vx_ItemPickUp[] items = [];

    protected override void OnCreate()
    {
        AllObstacles = [.. Node.GetAllInChildren<vx_Obstacle>()];
        items = [.. Node.GetAllInChildren<vx_ItemPickUp>()];
    }

    protected override void OnEnable()
    {
        var next = obstacles.SelectNext(AllObstacles);
        foreach (var obstacle in AllObstacles) obstacle.Node.IsActive = obstacle == next;
        // The whale may have collected stars when this object was last in use.
        foreach (var item in items) item.Node.Show();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        var distance = obstacles.SpeedMultiplier * game.ScrollSpeed * Time.Delta * BaseSpeed;
        Node.LocalPosition -= Vector3.UnitZ * distance;
        if (Node.Position.Z > EndZ) return;
        game.SetProgresivePoint(); // adds points, because the whale has passed this obstacle
        Node.Hide();
    }

    /// <summary>Counts a collected star, and replaces it with a burst of small stars.</summary>
    public void OnPickUp(Node item)
    {
        game.AddPoint();
        Burst.ShowAt(Node, item.Position, BurstLook.Stars with { Count = 5 }, width: 2);
        item.Hide();
    }
}
