namespace Whale.Dichoptic.FallingFruit;

/// <summary>The rim of the bowl into which the fruit falls, seen from above.</summary>
public sealed class Bowl : Drawable
{
    public const float Width = 350;

    public static readonly Vector2 Position = new(0, 10);

    public static readonly Art Rim = Art.Svg(100, 100, """
        <circle cx="50" cy="50" r="48" fill="none" stroke="#DCE6F2" stroke-width="3" stroke-dasharray="6.1 4.16"/>
        """);

    protected override void Draw(Painter painter) => painter.Draw(Rim, Area);
}
