namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The guide hand taps an apple. The apple joins two other apples in the tray, and all three vanish.</summary>
sealed class TrayDemo : Demo
{
    const int Slots = 5;
    const float Arrival = 0.68f, Gone = 0.85f;
    static readonly Vector2 Heap = new(0, 90);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#CFEFC0"));
        var tray = Rect.Around(new Vector2(0, -110), new(640, 140));
        Tray.Draw(painter, tray, Slots);
        for (var i = -2; i <= 2; i++)
            if (i != 0) FaBlock.Draw(painter, Rect.Around(Heap + new Vector2(i * 125, 0), new(112)), i is -2 or 2 ? 2 : 3, isDark: false);
        var progress = Ease.InOut(Progress(0.5f, Arrival));
        var size = 112 * (1 - Progress(Arrival, Gone));
        if (size > 1)
        {
            for (var i = 0; i < 2; i++) FaBlock.Draw(painter, Rect.Around(Tray.SlotArea(tray, i, Slots).Center, new(size)), 1, isDark: false);
            FaBlock.Draw(painter, Rect.Around(Vector2.Lerp(Heap, Tray.SlotArea(tray, 2, Slots).Center, progress), new(size)), 1, isDark: false);
        }
        DrawHand(painter, Heap);
    }
}
