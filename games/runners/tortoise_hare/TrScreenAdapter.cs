namespace Whale.Runners.TortoiseHare;

/// <summary>Where things are on the field: the lanes from the bottom up, and where obstacles come and go beyond the screen.</summary>
public static class TrScreenAdapter
{
    /// <summary>For a screen of 16 to 9; a wider one has them farther out.</summary>
    const float BASE_SPAWN_X = 10;

    const float BASE_BOUNDARY_LEFT = -12;

    static float Stretch => Screen.Size.X / Screen.Size.Y / (16f / 9);

    public static IReadOnlyList<float> AdaptedLanePositions { get; } = [-2, 1, 3.6f];
    public static float AdaptedSpawnX => BASE_SPAWN_X * Stretch;
    public static float AdaptedBoundaryLeft => BASE_BOUNDARY_LEFT * Stretch;
}
