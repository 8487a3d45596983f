namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The hand taps the third apple: it goes to the two others, and all are gone.</summary>
sealed class TrayExample : Example
{
    const int Places = 5;
    const float Arrival = 0.68f, Gone = 0.85f;
    static readonly Vector2 Heap = new(0, 90);

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#CFEFC0"));
        var tray = Rect.Around(new Vector2(0, -110), new(640, 140));
        Tray.Draw(painter, tray, Places);
        for (var i = -2; i <= 2; i++)
            if (i != 0) FaBlock.Draw(painter, Rect.Around(Heap + new Vector2(i * 125, 0), new(112)), i is -2 or 2 ? 2 : 3, isDark: false);
        var way = Ease.InOut(Share(0.5f, Arrival));
        var size = 112 * (1 - Share(Arrival, Gone));
        if (size > 1)
        {
            for (var i = 0; i < 2; i++) FaBlock.Draw(painter, Rect.Around(Tray.PlaceIn(tray, i, Places).Middle, new(size)), 1, isDark: false);
            FaBlock.Draw(painter, Rect.Around(Vector2.Lerp(Heap, Tray.PlaceIn(tray, 2, Places).Middle, way), new(size)), 1, isDark: false);
        }
        DrawHand(painter, Heap);
    }
}
