namespace Whale.SportsBoard.FiveInARow;

/// <summary>A wooden board with its lines, one unit apart.</summary>
public sealed class Grid : Drawable
{
    const float Thickness = 0.05f;
    const float Radius = 0.35f;
    const int Reach = Position.BOARD_SIZE / 2;

    internal static readonly Color Wood = Color.Hex("#F0BE74");
    static readonly Color Edge = Color.Hex("#B97A3D");
    internal static readonly Color Ink = Color.Hex("#8A5528");

    protected override void Draw(Painter painter)
    {
        painter.Plate(new Rect(Area.Min - new Vector2(0, 0.2f), new(Area.Max.X, Area.Min.Y + 1)), Radius, Edge);
        painter.Plate(Area, Radius, Wood);
        for (var line = -Reach; line <= Reach; line++)
        {
            Line(painter, new(line, -Reach, 0), new(line, Reach, 0));
            Line(painter, new(-Reach, line, 0), new(Reach, line, 0));
        }
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(0, 0), (-3, -3), (-3, 3), (3, -3), (3, 3)])
            painter.Plate(Rect.Around(new(x, y), new(0.24f)), 0.12f, Ink);
    }

    static void Line(Painter painter, Vector3 from, Vector3 to) => painter.Line([new(from, Thickness, Ink), new(to, Thickness, Ink)]);
}
