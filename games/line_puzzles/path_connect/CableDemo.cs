namespace Whale.LinePuzzles.PathConnect;

/// <summary>The guide hand connects two lamps with a cable through all cells.</summary>
sealed class CableDemo : Demo
{
    const float CellSize = 118;
    const int Columns = 4, Rows = 3;

    /// <summary>Number of times that the missed cells blink.</summary>
    const int Blinks = 7;

    static readonly Vector2[] ShortPath = [new(0, 1), new(1, 1), new(2, 1), new(3, 1)], LeftOut = [new(0, 2), new(1, 2), new(2, 2), new(3, 2)];
    static readonly Vector2[] WholePath = [new(0, 1), new(0, 2), new(1, 2), new(1, 1), new(2, 1), new(2, 2), new(3, 2), new(3, 1)];
    static readonly Vector2[] Below = [new(0, 0), new(1, 0), new(2, 0), new(3, 0)];

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#2B3A6B"));
        for (var x = 0; x < Columns; x++)
            for (var y = 0; y < Rows; y++) painter.RoundedRect(Rect.Around(PositionOf(new(x, y)), new(CellSize * 0.92f)), 26, Theme.White.WithAlpha(0.12f));
        var isWhole = Repetition % 2 == 0;
        var isLeftOut = isWhole ? Repetition > 0 && PressProgress == 0 : PressProgress == 1;
        if (isLeftOut)
            foreach (var cell in LeftOut)
                painter.RoundedRect(Rect.Around(PositionOf(cell), new(CellSize * 0.92f)), 26, Theme.Yellow.WithAlpha(0.4f - 0.4f * MathF.Cos(LoopProgress * Blinks * MathF.Tau)));
        var path = isWhole && !isLeftOut ? WholePath : ShortPath;
        var length = (isLeftOut ? 1 : PressProgress) * (path.Length - 1);
        var end = Vector2.Lerp(path[(int)length], path[Math.Min((int)length + 1, path.Length - 1)], length % 1);
        var isJoined = isLeftOut || PressProgress == 1;
        Cable(painter, Below, 3, isLit: true);
        Cable(painter, [.. path.Take((int)length + 1), end], 0, isJoined);
        Lamp(painter, path[^1], 0, isJoined);
        if (isWhole && PressProgress == 1) DrawTick(painter, new(330, 60));
        DrawHand(painter, isLeftOut && isWhole ? PositionOf(path[0]) : PositionOf(end));
    }

    static void Cable(Painter painter, Vector2[] path, int color, bool isLit)
    {
        painter.Line([.. path.Select(cell => new LinePoint(new(PositionOf(cell), 0), 42, jgdGridTile.Of(color)))]);
        Lamp(painter, path[0], color, isLit);
        if (isLit && color != 0) Lamp(painter, path[^1], color, isLit);
    }

    static void Lamp(Painter painter, Vector2 cell, int color, bool isLit) =>
        jgdGridTile.Draw(painter, Rect.Around(PositionOf(cell), new(CellSize * 0.7f)), color, isLit);

    static Vector2 PositionOf(Vector2 cell) => (cell - new Vector2(Columns - 1, Rows - 1) / 2) * CellSize;
}
