namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>An animal on a coloured ball.</summary>
public class xxlTile : Drawable
{
    /// <summary>Index of the animal in <see cref="Props.Kinds"/>. A special tile has none and forms no lines.</summary>
    public int? tileType { get; init; }

    public bool IsSelected { get; set; }

    protected override void Draw(Painter painter)
    {
        if (IsSelected) DrawBall(painter, Area.Grown(7), Theme.Red);
        if (tileType is { } kind) Draw(painter, Area, kind);
    }

    public static void Draw(Painter painter, Rect area, int kind)
    {
        var (animal, ballColor) = Props.Kinds[kind];
        var shadow = area.Moved(new Vector2(0, -0.04f * area.Size.Y));
        DrawBall(painter, shadow, Theme.DarkerShade(ballColor));
        DrawBall(painter, area.Grown(-0.02f * area.Size.X), ballColor);
        painter.Draw(animal, area.Grown(-0.13f * area.Size.X));
    }

    /// <summary>Draws a disc that fills a square area.</summary>
    static void DrawBall(Painter painter, Rect area, Color color) => painter.RoundedRect(area, radius: area.Size.X / 2, color);
}
