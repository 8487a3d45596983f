namespace Whale.LinePuzzles.BlockAttach;

/// <summary>The hand drops the third red one into the row, and all three are gone.</summary>
sealed class PaintExample : Example
{
    const float CellSize = 118, Cleared = 0.72f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BFE6A5"));
        var isDropped = PressShare > 0;
        for (var i = 0; i < 9; i++)
        {
            var (x, y) = (i % 3 - 1, i / 3 - 1);
            var place = Rect.Around(new Vector2(x, y) * CellSize, new(CellSize * 0.94f));
            painter.Plate(place, 18, Board.Hollow);
            BColor? color = y == 0 && (x < 1 || isDropped) && Moment < Cleared ? BColor.Cyan : i is 0 or 8 ? BColor.Teal : null;
            if (color is { } paint) PieceBlock.Draw(painter, place.Grown(-4), new(paint));
        }
        if (!isDropped) PieceBlock.Draw(painter, Rect.Around(Finger(new(CellSize, 0)) + new Vector2(-70, 60), new(CellSize * 0.8f)), new(BColor.Cyan));
        DrawHand(painter, new(CellSize, 0));
    }
}
