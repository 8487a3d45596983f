namespace Whale.SportsBoard;

/// <summary>A wooden board. Each game draws its own lines on it, one unit apart.</summary>
public abstract class WoodenBoard : Drawable
{
    const float LineWidth = 0.05f;
    const float CornerRadius = 0.35f;

    internal static readonly Color WoodColor = Color.Hex("#F6CF8E");
    internal static readonly Color LineColor = Color.Hex("#8A5528");
    static readonly Color EdgeColor = Color.Hex("#B97A3D");

    protected override void Draw(Painter painter)
    {
        // The front edge of the board is visible below it.
        var edge = new Rect(Area.Min - new Vector2(0, 0.15f), new(Area.Max.X, Area.Min.Y + 1));
        painter.RoundedRect(edge, CornerRadius, EdgeColor);
        painter.RoundedRect(Area, CornerRadius, WoodColor);
    }

    protected static void Line(Painter painter, float x, float y, float toX, float toY) =>
        painter.Line(new(x, y), new(toX, toY), LineWidth, LineColor);
}
