namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>A picture on a round white sticker.</summary>
sealed class Sticker : Drawable
{
    public Art? Art { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Art != null) Draw(painter, Art, Area);
    }

    public static void Draw(Painter painter, Art art, Rect area)
    {
        var radius = area.Size.X / 2;
        painter.RoundedRect(area.Moved(new(0, -6)), radius, Theme.Ink.WithAlpha(0.25f));
        painter.RoundedRect(area, radius, Theme.White);
        painter.Draw(art, area.Grown(-0.3f * radius));
    }
}
