namespace Whale.Runners.HillBike;

/// <summary>Extends the ground whenever the bike comes near its end.</summary>
public sealed class phInfinityLevelGenerator : Component
{
    /// <summary>Minimum length of the ground ahead of the bike, so that the child never sees where the ground ends.</summary>
    const float triggerDistance = 60;

    /// <summary>
    /// Despite its name, this is the horizontal length of each new section of ground. Shorter sections have steeper hills.
    /// </summary>
    public float edgeWidth = 50;

    /// <summary>The first hills are 1.2 times as high as this. They get higher with the distance, up to 1.8 times.</summary>
    public float maxShapeHeight = 5;

    /// <summary>The ground.</summary>
    public Ground shapeController;

    /// <summary>The bike.</summary>
    public Node player;

    /// <summary>Settings and progress of the generated sections of ground, which are called edges.</summary>
    phTerrainEdgeInfo edgeInfo = null!;

    /// <summary>Makes the next hills easy again, but keeps the ground that was already generated.</summary>
    public void ResetGenerator()
    {
        // The hills get harder with the length of ground that this object has counted. A new object begins at 0.
        edgeInfo = new(shapeController, edgeWidth, maxShapeHeight);
        shapeController.UpdateColliders(player.Position.X);
    }

    protected override void OnUpdate()
    {
        // The last point isn't final, because the next section replaces it.
        var finishedEnd = shapeController.Points[^2].X;
        if (finishedEnd - player.Position.X <= triggerDistance) phTerrainGenerator.GenerateTerrainEdge(edgeInfo, Random);
        shapeController.UpdateColliders(player.Position.X);
    }
}
