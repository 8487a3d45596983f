namespace Whale.Runners.HillBike;

/// <summary>Settings and progress of the terrain generation.</summary>
/// <param name="EdgeWidth">Horizontal length of each new section of ground.</param>
public sealed record phTerrainEdgeInfo(Ground Terrain, float EdgeWidth, float MaxShapeHeight)
{
    /// <summary>Total length of the ground that has been generated, not the distance that the bike has travelled.</summary>
    public float CurrentDistanceTraveled { get; set; }
}
