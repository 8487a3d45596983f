namespace Whale.Dichoptic.CrowdedFruit;

/// <summary>A wooden crate, seen from above.</summary>
public sealed class Crate : Drawable
{
    protected override void Draw(Painter painter) => Draw(painter, Area);

    public static void Draw(Painter painter, Rect place)
    {
        painter.Shadow(place, 44, 24, Theme.Ink.WithAlpha(0.3f));
        painter.Plate(place, 44, Color.Hex("#B87840"));
        painter.Plate(place.Grown(-9), 36, Color.Hex("#D99B5E"));
        painter.Plate(place.Grown(-18), 28, Color.Hex("#FFF6E2"));
    }
}
