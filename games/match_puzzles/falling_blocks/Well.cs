namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>
/// Draws the well, the landed blocks and the falling piece. Pale blocks show where the piece would land. The blocks are as large as the
/// drawing's size allows.
/// </summary>
public sealed class Well : Drawable
{
    static readonly Color BackgroundColor = Color.Hex("#22345F");

    /// <summary>Indexed by <see cref="Tetromino"/>.</summary>
    static readonly Color[] BlockColors = [Theme.Teal, Theme.Yellow, Theme.Purple, Theme.Blue, Theme.Amber, Theme.Green, Theme.Coral];

    public Board board = null!;
    public Piece? piece;

    /// <summary>Indices of the full rows, which light up before they vanish.</summary>
    public int[] brightRows = [];

    float CellSize => MathF.Min(Area.Size.X / board.Width, Area.Size.Y / board.Height);

    /// <summary>The part of the drawing that the cells cover.</summary>
    Rect CellArea => Rect.Around(Area.Center, new Vector2(board.Width, board.Height) * CellSize);

    protected override void Draw(Painter painter)
    {
        DrawBackground(painter);
        foreach (var (cell, shape) in board.LandedBlocks)
        {
            var isBright = brightRows.Contains(cell.Y);
            DrawBlock(painter, AreaOf(cell), isBright ? Theme.White : BlockColors[(int)shape]);
        }

        if (piece == null) return;
        var color = BlockColors[(int)piece.Shape];
        foreach (var cell in piece.Ghost) painter.RoundedRect(AreaOf(cell).Grown(-4), 12, color.WithAlpha(0.3f));
        foreach (var cell in piece.Cells) DrawBlock(painter, AreaOf(cell), color);
    }

    /// <summary>Draws the empty well. Every other column is slightly lighter.</summary>
    void DrawBackground(Painter painter)
    {
        var area = CellArea;
        painter.RoundedRect(area.Grown(16), 36, Theme.White);
        painter.RoundedRect(area, 22, BackgroundColor);
        for (var x = 0; x < board.Width; x += 2)
        {
            var left = area.Min.X + x * CellSize;
            var right = area.Min.X + (x + 1) * CellSize;
            painter.Fill(new Rect(new(left, area.Min.Y), new(right, area.Max.Y)), Theme.White.WithAlpha(0.05f));
        }
    }

    Rect AreaOf(Cell cell)
    {
        var center = CellArea.Min + new Vector2(cell.X + 0.5f, cell.Y + 0.5f) * CellSize;
        return Rect.Around(center, new(CellSize));
    }

    /// <summary>Draws a block with a darker lower edge and a bright reflection.</summary>
    public static void DrawBlock(Painter painter, Rect area, Color color)
    {
        var size = area.Size.X;
        var radius = size * 0.2f;
        var margin = size * 0.03f;
        var lowerEdge = size * 0.13f; // the margin and the visible part of the darker shape
        painter.RoundedRect(area.Grown(-margin), radius, Theme.DarkerShade(color));
        var face = new Rect(area.Min + new Vector2(margin, lowerEdge), area.Max - new Vector2(margin));
        painter.RoundedRect(face, radius, color);
        var reflection = Rect.Around(area.Center + new Vector2(0, size * 0.3f), new(size * 0.56f, size * 0.1f));
        painter.RoundedRect(reflection, size, Theme.White.WithAlpha(0.4f));
    }
}
