namespace Whale.Runners.HillBike;

/// <summary>What is known about the ground while it grows.</summary>
/// <param name="EdgeWidth">How long one stretch is.</param>
public sealed record phTerrainEdgeInfo(Ground Terrain, float EdgeWidth, float MaxShapeHeight)
{
    /// <summary>The length of all stretches so far.</summary>
    public float CurrentDistanceTraveled { get; set; }
}
