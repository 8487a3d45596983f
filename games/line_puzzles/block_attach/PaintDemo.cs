namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The guide hand drags the third red drop into the row, and all three disappear.</summary>
sealed class PaintDemo : Demo
{
    const float CellSize = 118, Cleared = 0.8f;

    static readonly Vector2 Board = new(-130, 0), Waiting = new(260, 0);

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE6A5"));
        painter.RoundedRect(Rect.Around(Waiting, new(180)), 50, Theme.White.WithAlpha(0.85f));
        var (goal, isDropped) = (Board + new Vector2(CellSize, 0), PressProgress == 1);
        for (var i = 0; i < 9; i++)
        {
            var (x, y) = (i % 3 - 1, i / 3 - 1);
            var area = Rect.Around(Board + new Vector2(x, y) * CellSize, new(CellSize * 0.94f));
            painter.RoundedRect(area, 18, BlockAttach.Board.Hollow);
            BColor? color = y == 0 && (x < 1 || isDropped) && LoopProgress < Cleared ? BColor.Cyan : i is 0 or 8 ? BColor.Teal : null;
            if (color is { } paint) PieceBlock.Draw(painter, area.Grown(-4), new(paint));
        }
        var hand = Vector2.Lerp(Waiting, goal, PressProgress);
        if (!isDropped) PieceBlock.Draw(painter, Rect.Around(hand, new(CellSize * 0.88f)), new(BColor.Cyan));
        DrawHand(painter, hand - new Vector2(0, 20));
    }
}
