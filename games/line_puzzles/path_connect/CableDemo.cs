namespace Whale.LinePuzzles.PathConnect;

/// <summary>
/// The guide hand connects two lamps with a cable through all cells. In every second repetition the cable is too short, and the cells that
/// it has missed blink.
/// </summary>
sealed class CableDemo : Demo
{
    const float CellSize = 118;
    const float CellPanelSize = CellSize * 0.92f;
    const float CellRadius = 26;
    const float CableWidth = 42;
    const int Columns = 4;
    const int Rows = 3;
    const int BlinksPerRepetition = 7;

    /// <summary>Index of the colour of the cable that the hand draws.</summary>
    const int DrawnColor = 0;

    /// <summary>Index of the colour of the cable that is there from the beginning.</summary>
    const int FinishedColor = 3;

    static readonly Vector2[] FinishedPath = [new(0, 0), new(1, 0), new(2, 0), new(3, 0)];
    static readonly Vector2[] ShortPath = [new(0, 1), new(1, 1), new(2, 1), new(3, 1)];
    static readonly Vector2[] CellsMissedByShortPath = [new(0, 2), new(1, 2), new(2, 2), new(3, 2)];
    static readonly Vector2[] WholePath = [new(0, 1), new(0, 2), new(1, 2), new(1, 1), new(2, 1), new(2, 2), new(3, 2), new(3, 1)];

    protected override float PressSeconds => 1.1f;

    /// <summary>Whether the hand draws the whole cable in this repetition, not the short one.</summary>
    bool DrawsWholeCable => Repetition % 2 == 0;

    /// <summary>
    /// Whether the short cable of the previous repetition is still on the board. It disappears when the hand begins to draw the whole one.
    /// </summary>
    bool IsShortCableLeft
    {
        get
        {
            var wasShortCableDrawn = DrawsWholeCable && Repetition > 0;
            var hasHandBegun = PressProgress > 0;
            return wasShortCableDrawn && !hasHandBegun;
        }
    }

    protected override void Draw(Painter painter)
    {
        var isShortCableLeft = IsShortCableLeft;
        var isCableShort = isShortCableLeft || !DrawsWholeCable;
        var path = isCableShort ? ShortPath : WholePath;
        var cableProgress = isShortCableLeft ? 1 : PressProgress;
        var isJoined = cableProgress == 1;
        DrawCells(painter);
        if (isJoined && isCableShort) DrawMissedCells(painter);
        DrawCable(painter, FinishedPath, FinishedColor);
        DrawLamp(painter, FinishedPath[0], FinishedColor, isLit: true);
        DrawLamp(painter, FinishedPath[^1], FinishedColor, isLit: true);

        var stepsDrawn = cableProgress * (path.Length - 1);
        var lastCoveredCell = (int)stepsDrawn;
        var nextCell = Math.Min(lastCoveredCell + 1, path.Length - 1);
        var cableEnd = Vector2.Lerp(path[lastCoveredCell], path[nextCell], stepsDrawn % 1);
        DrawCable(painter, [.. path.Take(lastCoveredCell + 1), cableEnd], DrawnColor);
        DrawLamp(painter, path[0], DrawnColor, isJoined);
        DrawLamp(painter, path[^1], DrawnColor, isJoined);
        if (isJoined && !isCableShort) DrawTick(painter, new(330, 60));

        // While the short cable is left, the hand already moves to the start of the whole one.
        var handCell = isShortCableLeft ? WholePath[0] : cableEnd;
        DrawHand(painter, PositionOf(handCell));
    }

    void DrawCells(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#2B3A6B"));
        for (var x = 0; x < Columns; x++)
        {
            for (var y = 0; y < Rows; y++) DrawCell(painter, new(x, y), Theme.White.WithAlpha(0.12f));
        }
    }

    void DrawMissedCells(Painter painter)
    {
        var opacity = 0.4f - 0.4f * MathF.Cos(LoopProgress * BlinksPerRepetition * MathF.Tau);
        foreach (var cell in CellsMissedByShortPath) DrawCell(painter, cell, Theme.Yellow.WithAlpha(opacity));
    }

    static void DrawCell(Painter painter, Vector2 cell, Color color) =>
        painter.RoundedRect(Rect.Around(PositionOf(cell), new(CellPanelSize)), CellRadius, color);

    static void DrawCable(Painter painter, Vector2[] path, int color)
    {
        var points = path.Select(cell => new LinePoint(new Vector3(PositionOf(cell), 0), CableWidth, jgdGridTile.ColorOf(color)));
        painter.Line([.. points]);
    }

    static void DrawLamp(Painter painter, Vector2 cell, int color, bool isLit) =>
        jgdGridTile.Draw(painter, Rect.Around(PositionOf(cell), new(CellSize * 0.7f)), color, isLit);

    static Vector2 PositionOf(Vector2 cell) => (cell - new Vector2(Columns - 1, Rows - 1) / 2) * CellSize;
}
