namespace Whale.SportsBoard.ChineseChess;

/// <summary>A wooden board with nine files and ten ranks, one unit apart, a palace at each end and the river in the middle.</summary>
sealed class Grid : Drawable
{
    const float Thickness = 0.045f;
    const float Radius = 0.35f;

    internal static readonly Color Wood = Color.Hex("#F6CF8E");
    static readonly Color Edge = Color.Hex("#B97A3D");
    static readonly Color Water = Color.Hex("#A9DDF0");
    internal static readonly Color Ink = Color.Hex("#8A5528");

    protected override void Draw(Painter painter)
    {
        painter.Plate(new Rect(Area.Min - new Vector2(0, 0.12f), new(Area.Max.X, Area.Min.Y + 1)), Radius, Edge);
        painter.Plate(Area, Radius, Wood);
        painter.Fill(new Rect(new(-4, -0.5f), new(4, 0.5f)), Water);
        for (var rank = -4.5f; rank < 5; rank++) Line(painter, -4, rank, 4, rank);
        for (var file = -4; file <= 4; file++)
        {
            var bank = Math.Abs(file) == 4 ? 0 : 0.5f;
            Line(painter, file, -4.5f, file, -bank);
            Line(painter, file, bank, file, 4.5f);
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Line(painter, -1, 4.5f * side, 1, 2.5f * side);
            Line(painter, 1, 4.5f * side, -1, 2.5f * side);
        }
    }

    static void Line(Painter painter, float x, float y, float toX, float toY) =>
        painter.Line([new(new(x, y, 0), Thickness, Ink), new(new(toX, toY, 0), Thickness, Ink)]);
}
