namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>A wooden crate, seen from above.</summary>
public sealed class Crate : Drawable
{
    protected override void Draw(Painter painter) => Draw(painter, Area);

    public static void Draw(Painter painter, Rect area)
    {
        painter.RoundedRect(area.Grown(-12), radius: 32, Color.Hex("#CFE3F7"));
        painter.RoundedOutline(area, radius: 44, width: 12, Color.Hex("#B87840"));
        painter.RoundedOutline(area.Grown(-10), radius: 34, width: 12, Color.Hex("#D99B5E"));
    }
}
