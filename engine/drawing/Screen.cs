namespace Whale.Engine;

/// <summary>
/// The logical screen of the open scene: always as high, and as wide as the window was when the scene opened. The window shows it
/// scaled and centred.
/// </summary>
public static class Screen
{
    public const float Height = 1080, MinWidth = 1920, MaxWidth = 2400;

    public static Vector2 Size => new(World.Current?.ScreenWidth ?? MinWidth, Height);
}
