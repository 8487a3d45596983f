namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The wooden tray with slots for tiles. It turns red when at most one slot is free.</summary>
sealed class Tray : Drawable
{
    static readonly Color Wood = Color.Hex("#C98B52"), Hollow = Color.Hex("#A66C38");

    public required FaSlotManager Slots { get; init; }

    protected override void Draw(Painter painter)
    {
        painter.Shadow(Area, 40, 12, Theme.Ink.WithAlpha(0.3f));
        Draw(painter, Area, FaSlotManager.Slots, isFull: Slots.Count >= FaSlotManager.Slots - 1);
    }

    public static void Draw(Painter painter, Rect area, int slots, bool isFull = false)
    {
        painter.RoundedRect(area, area.Size.Y * 0.22f, isFull ? Theme.Red : Wood);
        for (var i = 0; i < slots; i++) painter.RoundedRect(SlotArea(area, i, slots), area.Size.Y * 0.16f, Hollow);
    }

    public static Rect SlotArea(Rect area, int slot, int slots)
    {
        var step = (area.Size.X - area.Size.Y * 0.2f) / slots;
        return Rect.Around(area.Center + new Vector2((slot - (slots - 1) / 2f) * step, 0), new(step * 0.94f));
    }
}
