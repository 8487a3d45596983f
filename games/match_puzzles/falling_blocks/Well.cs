namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>Draws the well, the landed blocks and the falling piece. Pale blocks show where the piece would land.</summary>
public sealed class Well : Drawable
{
    public const float CellSize = 72;

    static readonly Color Ground = Color.Hex("#22345F");

    /// <summary>Indexed by <see cref="Tetromino"/>.</summary>
    static readonly Color[] Colors = [Theme.Teal, Theme.Yellow, Theme.Purple, Theme.Blue, Theme.Amber, Theme.Green, Theme.Coral];

    public Board? Board;
    public Piece? Piece;

    /// <summary>Indices of the full rows, which light up before they vanish.</summary>
    public int[] Bright = [];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area.Grown(16), 36, Theme.White);
        painter.RoundedRect(Area, 22, Ground);
        for (var x = 0; x < FallingBlocks.Board.Width; x += 2)
            painter.Fill(new Rect(Area.Min + new Vector2(x * CellSize, 0), new(Area.Min.X + (x + 1) * CellSize, Area.Max.Y)), Theme.White.WithAlpha(0.05f));
        if (Board == null) return;
        foreach (var (cell, shape) in Board.Settled) Draw(painter, AreaOf(cell), Bright.Contains(cell.Y) ? Theme.White : Colors[(int)shape]);
        if (Piece == null) return;
        foreach (var cell in Piece.Ghost) painter.RoundedRect(AreaOf(cell).Grown(-4), 12, Colors[(int)Piece.Shape].WithAlpha(0.3f));
        foreach (var cell in Piece.Cells) Draw(painter, AreaOf(cell), Colors[(int)Piece.Shape]);
    }

    Rect AreaOf(Cell cell) => Rect.Around(Area.Min + new Vector2(cell.X + 0.5f, cell.Y + 0.5f) * CellSize, new(CellSize));

    public static void Draw(Painter painter, Rect area, Color color)
    {
        var size = area.Size.X;
        painter.RoundedRect(area.Grown(-size * 0.03f), size * 0.2f, Theme.Edge(color));
        painter.RoundedRect(new Rect(area.Min + new Vector2(size * 0.03f, size * 0.13f), area.Max - new Vector2(size * 0.03f)), size * 0.2f, color);
        painter.RoundedRect(Rect.Around(area.Center + new Vector2(0, size * 0.3f), new(size * 0.56f, size * 0.1f)), size, Theme.White.WithAlpha(0.4f));
    }
}
