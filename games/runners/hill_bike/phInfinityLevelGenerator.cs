namespace Whale.Runners.HillBike;

/// <summary>Lengthens the ground whenever the bike comes near its end.</summary>
public sealed class phInfinityLevelGenerator : Component
{
    public required Ground shapeController;
    public required Node player;
    public float edgeWidth = 50;
    public float maxShapeHeight = 5;

    /// <summary>How far ahead of the bike the last hill may be. It gets another slope when the next one joins it.</summary>
    public float triggerDistance = 25;

    phTerrainEdgeInfo edgeInfo = null!;

    protected override void OnStart() => ResetGenerator();

    /// <summary>What comes next is easy again. The ground that is there stays.</summary>
    public void ResetGenerator() => edgeInfo = new(shapeController, maxShapeHeight, edgeWidth);

    protected override void OnUpdate()
    {
        if (shapeController.Points[^2].X - player.Position.X <= triggerDistance) phTerrainGenerator.GenerateTerrainEdge(edgeInfo, Random);
    }
}
