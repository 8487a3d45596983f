namespace Whale.Engine;

/// <summary>The one logical screen of every game. The window shows it scaled and centred.</summary>
public static class Screen
{
    public static readonly Vector2 Size = new(2400, 1080);
}
