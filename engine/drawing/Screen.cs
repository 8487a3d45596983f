namespace Whale.Engine;

/// <summary>
/// The logical screen of the open scene. It is always 1080 points tall. Its width is set when the scene opens, to match the shape of the
/// window. The window shows the screen scaled and centred.
/// </summary>
public static class Screen
{
    public const float Height = 1080;
    public const float MinWidth = 1920;
    public const float MaxWidth = 2400;

    public static Vector2 Size => new(World.Current?.ScreenWidth ?? MinWidth, Height);
}
