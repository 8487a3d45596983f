namespace Whale.Runners.HillBike;

/// <summary>Generates the ground in sections: bumps, hills, ramps and flat stretches.</summary>
public static class phTerrainGenerator
{
    const float MIN_POINT_DISTANCE = 1.5f;
    const float MOBILE_HEIGHT_MULTIPLIER = 1.2f;

    public static void GenerateTerrainEdge(phTerrainEdgeInfo info, Dice random)
    {
        info.CurrentDistanceTraveled += info.EdgeWidth;
        var variation = VariationAt(info.CurrentDistanceTraveled, random.Range(0f, 1f));
        info.Terrain.Lengthen(info.EdgeWidth, Shape(variation, info, random));
    }

    /// <param name="chance">Random number from 0 to 1.</param>
    public static TerrainVariationType VariationAt(float distance, float chance)
    {
        var (normal, hill, jump) = distance switch
        {
            < 400 => (0.6f, 0.8f, 0.8f),
            < 1000 => (0.5f, 0.8f, 0.9f),
            _ => (0.4f, 0.7f, 0.9f),
        };
        return chance < normal ? TerrainVariationType.Normal
            : chance < hill ? TerrainVariationType.Hill
            : chance < jump ? TerrainVariationType.Jump
            : TerrainVariationType.Flat;
    }

    /// <summary>Returns the points of a section, relative to its start.</summary>
    static Vector2[] Shape(TerrainVariationType variation, phTerrainEdgeInfo info, Dice random)
    {
        var difficultyFactor = MathF.Min(1 + info.CurrentDistanceTraveled / 1500, 1.5f);
        var (width, height) = (info.EdgeWidth, info.MaxShapeHeight * difficultyFactor * MOBILE_HEIGHT_MULTIPLIER);
        return variation switch
        {
            TerrainVariationType.Hill => [new(0.25f * width, 0.5f * height), new(0.5f * width, height), new(0.75f * width, 0.3f * height)],
            TerrainVariationType.Flat => [new(0.5f * width, 0.05f * info.MaxShapeHeight)],
            TerrainVariationType.Jump => [new(0.25f * width, 0), new(0.4f * width, 0.5f * height)],
            _ => Bumps(width, height * 0.8f, random),
        };
    }

    static Vector2[] Bumps(float width, float height, Dice random)
    {
        var count = Math.Min(3, (int)(width / (2 * MIN_POINT_DISTANCE)));
        return [.. Enumerable.Range(1, count).Select(i => new Vector2(i * width / (count + 1), random.Range(-0.2f, 1.2f) * height))];
    }
}
