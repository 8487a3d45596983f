namespace Whale.Runners.HillBike;

/// <summary>Lengthens the ground whenever the bike comes near its end.</summary>
public sealed class phInfinityLevelGenerator : Component
{
    /// <summary>How far ahead of the bike the last hill may be. It gets another slope when the next one joins it.</summary>
    const float triggerDistance = 60;

    const float edgeWidth = 50, maxShapeHeight = 5;

    public Ground shapeController;
    public Node player;

    phTerrainEdgeInfo edgeInfo = null!;

    /// <summary>What comes next is easy again. The ground that is there stays.</summary>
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
