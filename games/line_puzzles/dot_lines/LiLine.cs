namespace Whale.LinePuzzles.DotLines;

/// <summary>A line that grows cell by cell from a dot to the other dot of its colour.</summary>
public sealed class LiLine : Drawable
{
    public required Board<LiDot> board;
    public required Color lineColor;

    public List<Cell> Cells { get; } = [];

    protected override void OnCreate() => (Size, Order) = (board.Size, 1);

    protected override void Draw(Painter painter)
    {
        foreach (var cell in Cells) painter.RoundedRect(Rect.Around(board.PositionOf(cell), new(0.92f)), 0.22f, lineColor.WithAlpha(0.4f));
        if (Cells.Count < 2) return;
        // The white outline keeps dark colours visible on the board.
        painter.Line([.. Cells.Select(cell => new LinePoint(new(board.PositionOf(cell), 0), 0.42f, Color.White))]);
        painter.Line([.. Cells.Select(cell => new LinePoint(new(board.PositionOf(cell), 0), 0.32f, lineColor))]);
    }
}
