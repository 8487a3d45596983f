namespace Whale.Runners.SpeedTunnel;

/// <summary>What comes through the tunnel: each time another one of the obstacles that it holds.</summary>
public sealed class vx_ObstacleRoot : Component
{
    /// <summary>Shown where the runner hits it.</summary>
    public Template? explosion;

    vx_Obstacle[] AllObstacles = [];
    vx_ItemPickUp[] items = [];
    Camera? camera;

    protected override void OnCreate()
    {
        AllObstacles = [.. Node.GetAll<vx_Obstacle>()];
        items = [.. Node.GetAll<vx_ItemPickUp>()];
        camera = World.Find<Camera>();
    }

    protected override void OnEnable()
    {
        if (vx_ObstaclesManager.Instance is not { } obstacles) return;
        var next = obstacles.SelectNext(AllObstacles);
        foreach (var obstacle in AllObstacles) obstacle.Node.IsActive = obstacle == next;
        foreach (var item in items) item.Node.Show();
    }

    protected override void OnUpdate()
    {
        if (vx_ObstaclesManager.Instance is not { } obstacles || vx_GameManager.Instance is not { } game) return;
        Node.LocalPosition -= Vector3.UnitZ * (obstacles.SpeedMultiplier * game.ScrollSpeed * Time.Delta * 5);
        if (!camera || Node.Position.Z - camera.Node.Position.Z >= 1) return;
        game.SetProgresivePoint(obstacles.ProgresivePointsPerObstacles);
        Node.Hide();
    }

    /// <summary>Lets stars fly where one was taken.</summary>
    public void OnPickUp(Node item) => Burst.At(Node, item.Position - Node.Position, BurstLook.Stars);

    public void DoExplosion(Vector3 place) => explosion?.Make(World.SceneRoot, place);
}
