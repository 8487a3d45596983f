namespace Whale.Runners.SpeedTunnel;

/// <summary>What comes through the tunnel: each time another one of the obstacles that it holds.</summary>
public sealed class vx_ObstacleRoot : Component
{
    /// <summary>Nobody sees it any more.</summary>
    const float Behind = -6;

    public vx_GameManager game;
    public vx_ObstaclesManager obstacles;

    vx_Obstacle[] AllObstacles = [];
    vx_ItemPickUp[] items = [];

    protected override void OnCreate()
    {
        AllObstacles = [.. Node.GetAll<vx_Obstacle>()];
        items = [.. Node.GetAll<vx_ItemPickUp>()];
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

    /// <summary>Lets stars fly where one was taken.</summary>
    public void OnPickUp(Node item)
    {
        game.AddPoint();
        Burst.At(Node, item.Position - Node.Position, BurstLook.Stars with { Count = 5 }, width: 2);
        item.Hide();
    }
}
