namespace Whale.MatchPuzzles.FallingBlocks;

/// <summary>The guide hand moves a piece above the gap. The piece falls, and the full rows light up.</summary>
sealed class RowDemo : Demo
{
    const float CellSize = 62;

    // Times at which the piece begins to fall, lands, and vanishes with the full rows, as fractions of the demo.
    const float FallTime = 0.58f;
    const float LandingTime = 0.74f;
    const float VanishTime = 0.9f;

    static readonly Vector2 ButtonPosition = new(290, -90);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#22345F"));
        if (LoopProgress < VanishTime)
        {
            DrawRows(painter);
            DrawPiece(painter);
        }
        DrawButton(painter, ButtonPosition, Icons.Right, Theme.Blue, IsPressing);
        DrawHand(painter, ButtonPosition);
    }

    /// <summary>Draws two rows with a gap in the columns 3 and 4.</summary>
    void DrawRows(Painter painter)
    {
        for (var x = 0; x < 6; x++)
        {
            if (x is 3 or 4) continue;
            var color = x < 3 ? Theme.Coral : Theme.Blue;
            for (var y = 0; y < 2; y++) DrawBlock(painter, x, y, color);
        }
    }

    void DrawPiece(Painter painter)
    {
        // The press of the button moves the piece from column 2 to column 3, above the gap.
        var hasMoved = PressProgress > 0;
        var column = hasMoved ? 3 : 2;
        var lowerRow = float.Lerp(4, 0, Ease.In(Progress(FallTime, LandingTime)));
        // The piece is a square of four blocks.
        DrawBlock(painter, column, lowerRow, Theme.Yellow);
        DrawBlock(painter, column + 1, lowerRow, Theme.Yellow);
        DrawBlock(painter, column, lowerRow + 1, Theme.Yellow);
        DrawBlock(painter, column + 1, lowerRow + 1, Theme.Yellow);
    }

    void DrawBlock(Painter painter, float x, float y, Color color)
    {
        var areRowsFull = LoopProgress >= LandingTime;
        var area = Rect.Around(new Vector2(x * CellSize - 320, y * CellSize - 145), new(CellSize));
        Well.DrawBlock(painter, area, areRowsFull ? Theme.White : color);
    }
}
