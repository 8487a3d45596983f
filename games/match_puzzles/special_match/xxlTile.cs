namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>An animal on a coloured ball.</summary>
public class xxlTile : Drawable
{
    /// <summary>Kind of the animal. A special tile has none and forms no lines.</summary>
    public int? tileType { get; init; }

    public bool IsSelected { get; set; }

    protected override void Draw(Painter painter)
    {
        if (IsSelected) painter.RoundedRect(Area.Grown(7), Area.Size.X, Theme.Red);
        if (tileType is { } kind) Draw(painter, Area, kind);
    }

    public static void Draw(Painter painter, Rect area, int kind)
    {
        painter.RoundedRect(area.Moved(new Vector2(0, -0.04f * area.Size.Y)), area.Size.X, Theme.Edge(Props.Kinds[kind].Ground));
        painter.RoundedRect(area.Grown(-0.02f * area.Size.X), area.Size.X, Props.Kinds[kind].Ground);
        painter.Draw(Props.Kinds[kind].Animal, area.Grown(-0.13f * area.Size.X));
    }
}
