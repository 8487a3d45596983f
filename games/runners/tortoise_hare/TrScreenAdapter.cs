namespace Whale.Runners.TortoiseHare;

/// <summary>
/// Positions of the lanes, from bottom to top, and of the off-screen points where obstacles appear and disappear. Only these points are
/// adapted to the width of the screen. The lanes are the same on all screens.
/// </summary>
public static class TrScreenAdapter
{
    /// <summary>Horizontal position at which obstacles appear on a 16:9 screen. On a wider screen, it is further right.</summary>
    const float BASE_SPAWN_X = 10;

    /// <summary>Horizontal position at which obstacles disappear on a 16:9 screen. On a wider screen, it is further left.</summary>
    const float BASE_BOUNDARY_LEFT = -12;

    /// <summary>Width of the screen relative to a 16:9 screen of the same height.</summary>
    static float RelativeWidth => Screen.Size.X / Screen.Size.Y / (16f / 9);

    public static IReadOnlyList<float> AdaptedLanePositions { get; } = [-2, 1, 3.6f];
    public static float AdaptedSpawnX => BASE_SPAWN_X * RelativeWidth;
    public static float AdaptedBoundaryLeft => BASE_BOUNDARY_LEFT * RelativeWidth;
}
