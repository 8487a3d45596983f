namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>An animal on a coloured ball.</summary>
public class xxlTile : Drawable
{
    /// <summary>None of a special tile, which forms no line.</summary>
    public int? tileType { get; init; }

    public bool IsSelected { get; set; }

    protected override void Draw(Painter painter)
    {
        if (IsSelected) painter.Plate(Area.Grown(7), Area.Size.X, Theme.Red);
        if (tileType is { } kind) Draw(painter, Area, kind);
    }

    public static void Draw(Painter painter, Rect place, int kind)
    {
        painter.Plate(place.Moved(new Vector2(0, -0.04f * place.Size.Y)), place.Size.X, Theme.Edge(Props.Kinds[kind].Ground));
        painter.Plate(place.Grown(-0.02f * place.Size.X), place.Size.X, Props.Kinds[kind].Ground);
        painter.Draw(Props.Kinds[kind].Animal, place.Grown(-0.13f * place.Size.X));
    }
}
