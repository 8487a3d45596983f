namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>A picture on white paper, cut out round.</summary>
sealed class Sticker : Drawable
{
    public Art? Art { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Art != null) Draw(painter, Art, Area);
    }

    public static void Draw(Painter painter, Art art, Rect place)
    {
        var radius = place.Size.X / 2;
        painter.Plate(place.Moved(new(0, -6)), radius, Theme.Ink.WithAlpha(0.25f));
        painter.Plate(place, radius, Theme.White);
        painter.Draw(art, place.Grown(-0.3f * radius));
    }
}
