namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>The wooden tray with slots for tiles. It turns red when at most one slot is free.</summary>
sealed class Tray : Drawable
{
    static readonly Color WoodColor = Color.Hex("#C98B52");
    static readonly Color SlotColor = Color.Hex("#A66C38");

    /// <summary>Manages the tiles in the tray.</summary>
    public required FaSlotManager SlotManager { get; init; }

    protected override void Draw(Painter painter)
    {
        painter.Shadow(Area, radius: 40, blur: 12, Theme.Ink.WithAlpha(0.3f));
        var isAlmostFull = SlotManager.Count >= FaSlotManager.SlotCount - 1;
        Draw(painter, Area, FaSlotManager.SlotCount, isAlmostFull);
    }

    public static void Draw(Painter painter, Rect area, int slotCount, bool isAlmostFull = false)
    {
        painter.RoundedRect(area, area.Size.Y * 0.22f, isAlmostFull ? Theme.Red : WoodColor);
        for (var i = 0; i < slotCount; i++) painter.RoundedRect(SlotArea(area, i, slotCount), area.Size.Y * 0.16f, SlotColor);
    }

    /// <param name="area">Area of the whole tray.</param>
    public static Rect SlotArea(Rect area, int slot, int slotCount)
    {
        var margin = area.Size.Y * 0.1f;
        var step = (area.Size.X - margin * 2) / slotCount;
        var slotsFromMiddle = slot - (slotCount - 1) / 2f;
        return Rect.Around(area.Center + new Vector2(slotsFromMiddle * step, 0), new(step * 0.94f));
    }
}
