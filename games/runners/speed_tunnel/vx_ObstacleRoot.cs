namespace Whale.Runners.SpeedTunnel;

/// <summary>Moves an obstacle through the tunnel. The object is reused, and can show any kind of obstacle.</summary>
public sealed class vx_ObstacleRoot : Component
{
    /// <summary>Position along the tunnel at which an obstacle is behind the camera.</summary>
    const float Behind = -6;

    public vx_GameManager game;
    public vx_ObstaclesManager obstacles;

    vx_Obstacle[] AllObstacles = [];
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
        foreach (var item in items) item.Node.Show();
    }

    protected override void OnUpdate()
    {
        if (!game.IsPlaying) return;
        Node.LocalPosition -= Vector3.UnitZ * (vx_ObstaclesManager.SpeedMultiplier * game.ScrollSpeed * Time.Delta * 5);
        if (Node.Position.Z > Behind) return;
        game.SetProgresivePoint();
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
