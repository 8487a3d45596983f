namespace Whale.Runners.HillBike;

/// <summary>Generates the ground in sections, which are called edges: bumps, hills, ramps and flat stretches.</summary>
public static class phTerrainGenerator
{
    /// <summary>Minimum horizontal distance between two bumps.</summary>
    const float MIN_POINT_DISTANCE = 1.5f;

    /// <summary>Despite its name, this factor counts on all devices. It makes the hills higher than their settings say.</summary>
    const float MOBILE_HEIGHT_MULTIPLIER = 1.2f;

    /// <summary>Adds a section to the right end of the ground.</summary>
    public static void GenerateTerrainEdge(phTerrainEdgeInfo info, Dice random)
    {
        var generatedLength = info.CurrentDistanceTraveled + info.EdgeWidth;
        info.CurrentDistanceTraveled = generatedLength;
        var variation = VariationAt(generatedLength, random.Range(0f, 1f));
        info.Terrain.Lengthen(info.EdgeWidth, Shape(variation, info, random));
    }

    /// <summary>Returns what kind of section to generate. Hills and ramps get more likely with the distance.</summary>
    /// <param name="randomNumber">From 0 to 1.</param>
    public static TerrainVariationType VariationAt(float distance, float randomNumber)
    {
        // Each kind has the chances between the limit before it and its own limit. The rest is flat.
        var (normalLimit, hillLimit, jumpLimit) = distance switch
        {
            < 400 => (0.6f, 0.8f, 0.8f),
            < 1000 => (0.5f, 0.8f, 0.9f),
            _ => (0.4f, 0.7f, 0.9f),
        };
        if (randomNumber < normalLimit) return TerrainVariationType.Normal;
        if (randomNumber < hillLimit) return TerrainVariationType.Hill;
        if (randomNumber < jumpLimit) return TerrainVariationType.Jump;
        return TerrainVariationType.Flat;
    }

    /// <summary>Returns the points of a section, relative to its start.</summary>
    static Vector2[] Shape(TerrainVariationType variation, phTerrainEdgeInfo info, Dice random)
    {
        var difficultyFactor = MathF.Min(1 + info.CurrentDistanceTraveled / 1500, 1.5f);
        var width = info.EdgeWidth;
        var height = info.MaxShapeHeight * difficultyFactor * MOBILE_HEIGHT_MULTIPLIER;
        return variation switch
        {
            TerrainVariationType.Hill =>
            [
                new(0.25f * width, 0.5f * height),
                new(0.5f * width, height),
                new(0.75f * width, 0.3f * height),
            ],
            TerrainVariationType.Flat => [new(0.5f * width, 0.05f * info.MaxShapeHeight)],
            TerrainVariationType.Jump => [new(0.25f * width, 0), new(0.4f * width, 0.5f * height)],
            _ => Bumps(width, height * 0.8f, random),
        };
    }

    /// <summary>Returns up to three points at random heights.</summary>
    static Vector2[] Bumps(float width, float height, Dice random)
    {
        var count = Math.Min(3, (int)(width / (2 * MIN_POINT_DISTANCE)));
        var points = new Vector2[count];
        for (var i = 0; i < count; i++)
        {
            var x = (i + 1) * width / (count + 1);
            points[i] = new(x, random.Range(-0.2f, 1.2f) * height);
        }
        return points;
    }
}
