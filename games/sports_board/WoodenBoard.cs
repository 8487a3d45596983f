namespace Whale.SportsBoard;

/// <summary>A wooden board. Each game draws its own lines on it, one unit apart.</summary>
public abstract class WoodenBoard : Drawable
{
    const float Thickness = 0.05f;
    const float Radius = 0.35f;

    internal static readonly Color Wood = Color.Hex("#F6CF8E"), Ink = Color.Hex("#8A5528");
    static readonly Color Edge = Color.Hex("#B97A3D");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(new Rect(Area.Min - new Vector2(0, 0.15f), new(Area.Max.X, Area.Min.Y + 1)), Radius, Edge);
        painter.RoundedRect(Area, Radius, Wood);
    }

    protected static void Line(Painter painter, float x, float y, float toX, float toY) =>
        painter.Line(new(x, y), new(toX, toY), Thickness, Ink);
}
