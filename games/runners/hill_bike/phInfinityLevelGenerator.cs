namespace Whale.Runners.HillBike;

/// <summary>Lengthens the ground whenever the bike comes near its end.</summary>
public sealed class phInfinityLevelGenerator : Component
{
    /// <summary>How far ahead of the bike the last hill may be. It gets another slope when the next one joins it.</summary>
    const float triggerDistance = 60;

    const float edgeWidth = 46;

    /// <summary>The hills begin low and get higher with each unit of the way, as long as the bike gets over them.</summary>
    const float LowestShapeHeight = 1.7f, HigherByUnit = 1 / 550f, HighestShapeHeight = 3.5f;

    public Ground shapeController;
    public Node player;

    phTerrainEdgeInfo edgeInfo = null!;

    /// <summary>What comes next is easy again. The ground that is there stays.</summary>
    public void ResetGenerator()
    {
        edgeInfo = new(shapeController, edgeWidth);
        shapeController.Harden(player.Position.X);
    }

    protected override void OnUpdate()
    {
        edgeInfo.MaxShapeHeight = MathF.Min(LowestShapeHeight + MathF.Max(0, player.Position.X) * HigherByUnit, HighestShapeHeight);
        if (shapeController.Points[^2].X - player.Position.X <= triggerDistance) phTerrainGenerator.GenerateTerrainEdge(edgeInfo, Random);
        shapeController.Harden(player.Position.X);
    }
}
