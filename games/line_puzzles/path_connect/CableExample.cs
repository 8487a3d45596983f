namespace Whale.LinePuzzles.PathConnect;

/// <summary>The hand leads the last cable round a corner, and all lamps shine.</summary>
sealed class CableExample : Example
{
    const float CellSize = 118;
    const int Columns = 4, Rows = 3;

    static readonly Vector2[] Way = [new(0, 1), new(0, 2), new(1, 2), new(2, 2), new(3, 2), new(3, 1)];
    static readonly Vector2[] Done = [new(1, 1), new(2, 1)], Below = [new(0, 0), new(1, 0), new(2, 0), new(3, 0)];

    protected override float PressSeconds => 1.6f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#2B3A6B"));
        for (var x = 0; x < Columns; x++)
            for (var y = 0; y < Rows; y++) painter.Plate(Rect.Around(PlaceOf(new(x, y)), new(CellSize * 0.92f)), 26, Theme.White.WithAlpha(0.12f));
        var length = PressShare * (Way.Length - 1);
        var end = Vector2.Lerp(Way[(int)length], Way[Math.Min((int)length + 1, Way.Length - 1)], length % 1);
        Cable(painter, Below, 3, isLit: true);
        Cable(painter, Done, 1, isLit: true);
        Cable(painter, [.. Way.Take((int)length + 1), end], 0, PressShare == 1);
        Lamp(painter, Way[^1], 0, PressShare == 1);
        DrawHand(painter, PlaceOf(end));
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
