namespace Whale.LinePuzzles.PathConnect;

/// <summary>The hand leads a cable from lamp to lamp through all squares. Then it takes the shortest way, and the squares that are left out blink.</summary>
sealed class CableExample : Example
{
    const float CellSize = 118;
    const int Columns = 4, Rows = 3;

    /// <summary>Between two taps. They blink twice a second.</summary>
    const int Blinks = 7;

    static readonly Vector2[] ShortWay = [new(0, 1), new(1, 1), new(2, 1), new(3, 1)], LeftOut = [new(0, 2), new(1, 2), new(2, 2), new(3, 2)];
    static readonly Vector2[] WholeWay = [new(0, 1), new(0, 2), new(1, 2), new(1, 1), new(2, 1), new(2, 2), new(3, 2), new(3, 1)];
    static readonly Vector2[] Below = [new(0, 0), new(1, 0), new(2, 0), new(3, 0)];

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#2B3A6B"));
        for (var x = 0; x < Columns; x++)
            for (var y = 0; y < Rows; y++) painter.Plate(Rect.Around(PlaceOf(new(x, y)), new(CellSize * 0.92f)), 26, Theme.White.WithAlpha(0.12f));
        var isWhole = Round % 2 == 0;
        var isLeftOut = isWhole ? Round > 0 && PressShare == 0 : PressShare == 1;
        if (isLeftOut)
            foreach (var cell in LeftOut)
                painter.Plate(Rect.Around(PlaceOf(cell), new(CellSize * 0.92f)), 26, Theme.Yellow.WithAlpha(0.4f - 0.4f * MathF.Cos(Moment * Blinks * MathF.Tau)));
        var way = isWhole && !isLeftOut ? WholeWay : ShortWay;
        var length = (isLeftOut ? 1 : PressShare) * (way.Length - 1);
        var end = Vector2.Lerp(way[(int)length], way[Math.Min((int)length + 1, way.Length - 1)], length % 1);
        var isJoined = isLeftOut || PressShare == 1;
        Cable(painter, Below, 3, isLit: true);
        Cable(painter, [.. way.Take((int)length + 1), end], 0, isJoined);
        Lamp(painter, way[^1], 0, isJoined);
        if (isWhole && PressShare == 1) DrawTick(painter, new(330, 60));
        DrawHand(painter, isLeftOut && isWhole ? PlaceOf(way[0]) : PlaceOf(end));
    }

    static void Cable(Painter painter, Vector2[] way, int color, bool isLit)
    {
        painter.Line([.. way.Select(cell => new LinePoint(new(PlaceOf(cell), 0), 42, jgdGridTile.Of(color)))]);
        Lamp(painter, way[0], color, isLit);
        if (isLit && color != 0) Lamp(painter, way[^1], color, isLit);
    }

    static void Lamp(Painter painter, Vector2 cell, int color, bool isLit) =>
        jgdGridTile.Draw(painter, Rect.Around(PlaceOf(cell), new(CellSize * 0.7f)), color, isLit);

    static Vector2 PlaceOf(Vector2 cell) => (cell - new Vector2(Columns - 1, Rows - 1) / 2) * CellSize;
}
