namespace Whale.LinePuzzles.DotLines;

/// <summary>A line that grows cell by cell from a dot to the other dot of its colour.</summary>
public sealed class LiLine : Drawable
{
    const float Width = 0.32f;
    const float OutlinedWidth = 0.42f;

    public required Board<LiDot> board;
    public required Color lineColor;

    public List<Cell> Cells { get; } = [];

    protected override void OnCreate()
    {
        Size = board.Size;
        Order = 1; // above the board and below the dots
    }

    protected override void Draw(Painter painter)
    {
        foreach (var cell in Cells)
        {
            var cellArea = Rect.Around(board.PositionOf(cell), new(0.92f));
            painter.RoundedRect(cellArea, 0.22f, lineColor.WithAlpha(0.4f));
        }
        if (Cells.Count < 2) return;
        // The white outline keeps dark colours visible on the board.
        DrawLine(painter, OutlinedWidth, Color.White);
        DrawLine(painter, Width, lineColor);
    }

    void DrawLine(Painter painter, float width, Color color) =>
        painter.Line([.. Cells.Select(cell => new LinePoint(new(board.PositionOf(cell), 0), width, color))]);
}
