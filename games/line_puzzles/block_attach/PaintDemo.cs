namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The guide hand drags the third red drop into the row, and all three disappear.</summary>
sealed class PaintDemo : Demo
{
    const float CellSize = 118;

    /// <summary>The row disappears after this fraction of the demo.</summary>
    const float ClearedProgress = 0.8f;

    // The screen shows other colours than the names say. BColor explains why.
    const BColor ShownAsRed = BColor.Cyan;
    const BColor ShownAsBlue = BColor.Teal;

    // Positions of the board and of the box with the next drop.
    static readonly Vector2 BoardPosition = new(-130, 0);
    static readonly Vector2 BoxPosition = new(260, 0);

    /// <summary>Whether the hand has released the drop. This stays true until the demo is repeated.</summary>
    bool IsDropped => PressProgress == 1;

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE6A5"));
        painter.RoundedRect(Rect.Around(BoxPosition, new(180)), 50, Theme.White.WithAlpha(0.85f));
        for (var y = -1; y <= 1; y++)
        {
            for (var x = -1; x <= 1; x++)
            {
                var area = Rect.Around(BoardPosition + new Vector2(x, y) * CellSize, new(CellSize * 0.94f));
                painter.RoundedRect(area, 18, Board.HollowColor);
                if (PaintAt(x, y) is { } paint) PieceBlock.Draw(painter, area.Grown(-4), new Block(paint));
            }
        }

        var goal = BoardPosition + new Vector2(CellSize, 0);
        var finger = Vector2.Lerp(BoxPosition, goal, PressProgress);
        if (!IsDropped) PieceBlock.Draw(painter, Rect.Around(finger, new(CellSize * 0.88f)), new Block(ShownAsRed));
        DrawHand(painter, finger - new Vector2(0, 20));
    }

    /// <summary>Returns the paint on a cell, or null. The middle cell is (0, 0).</summary>
    BColor? PaintAt(int x, int y)
    {
        var isMiddleRow = y == 0;
        if (!isMiddleRow)
        {
            var isLowerLeftOrUpperRight = x == y;
            return isLowerLeftOrUpperRight ? ShownAsBlue : null;
        }
        var isGoalOfDrop = x == 1;
        var isPainted = !isGoalOfDrop || IsDropped;
        var isCleared = LoopProgress >= ClearedProgress;
        return isPainted && !isCleared ? ShownAsRed : null;
    }
}
