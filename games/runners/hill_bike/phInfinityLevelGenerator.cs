namespace Whale.Runners.HillBike;

/// <summary>Extends the ground whenever the bike comes near its end.</summary>
public sealed class phInfinityLevelGenerator : Component
{
    /// <summary>Minimum length of the ground ahead of the bike, so that the child never sees where the ground ends.</summary>
    const float triggerDistance = 60;

    const float edgeWidth = 50, maxShapeHeight = 5;

    public Ground shapeController;
    public Node player;

    phTerrainEdgeInfo edgeInfo = null!;

    /// <summary>Makes the next hills easy again, but keeps the ground that was already generated.</summary>
    public void ResetGenerator()
    {
        edgeInfo = new(shapeController, edgeWidth, maxShapeHeight);
        shapeController.UpdateColliders(player.Position.X);
    }

    protected override void OnUpdate()
    {
        if (shapeController.Points[^2].X - player.Position.X <= triggerDistance) phTerrainGenerator.GenerateTerrainEdge(edgeInfo, Random);
        shapeController.UpdateColliders(player.Position.X);
    }
}
