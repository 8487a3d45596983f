namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>An animal on a coloured ball.</summary>
public class xxlTile : Drawable
{
    /// <summary>Index of the animal in <see cref="Props.Kinds"/>. A special tile has none and forms no lines.</summary>
    public int? tileType { get; init; }

    public bool IsSelected { get; set; }

    protected override void Draw(Painter painter)
    {
        if (IsSelected) painter.RoundedRect(Area.Grown(7), Area.Size.X, Theme.Red);
        if (tileType is { } kind) Draw(painter, Area, kind);
    }

    public static void Draw(Painter painter, Rect area, int kind)
    {
        var (animal, ground) = Props.Kinds[kind];
        var shadow = area.Moved(new Vector2(0, -0.04f * area.Size.Y));
        painter.RoundedRect(shadow, area.Size.X, Theme.Edge(ground));
        painter.RoundedRect(area.Grown(-0.02f * area.Size.X), area.Size.X, ground);
        painter.Draw(animal, area.Grown(-0.13f * area.Size.X));
    }
}
