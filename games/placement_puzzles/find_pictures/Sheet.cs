namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>Of an album, with a dotted ground that doesn't draw the eye.</summary>
sealed class Sheet : Drawable
{
    const float Gap = 90;

    protected override void Draw(Painter painter)
    {
        painter.Shadow(Area.Moved(new(0, -12)), Theme.Radius, 26, Theme.Ink.WithAlpha(0.22f));
        painter.Plate(Area, Theme.Radius, Color.Hex("#3FB6A8"));
        painter.Rim(Area.Grown(-18), Theme.Radius - 18, 5, Color.Hex("#7AD3C8"));
        var dots = Area.Grown(-50);
        for (var x = dots.Min.X; x <= dots.Max.X; x += Gap)
            for (var y = dots.Min.Y; y <= dots.Max.Y; y += Gap)
                painter.Plate(Rect.Around(new(x, y), new(10)), 5, Color.Hex("#36A699"));
    }
}
