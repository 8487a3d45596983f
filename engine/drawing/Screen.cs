namespace Whale.Engine;

/// <summary>
/// The logical screen of the open scene. Its height is always the same, and its width fits the window in which the scene was opened. The
/// window shows the screen scaled and centred.
/// </summary>
public static class Screen
{
    public const float Height = 1080, MinWidth = 1920, MaxWidth = 2400;

    public static Vector2 Size => new(World.Current?.ScreenWidth ?? MinWidth, Height);
}
