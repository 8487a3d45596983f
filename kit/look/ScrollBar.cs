namespace Whale.Kit;

/// <summary>Draws a thin scroll bar at the right edge of a list.</summary>
sealed class ScrollBar : Drawable
{
    const float Width = 16;

    public required ScrollList List { get; init; }

    protected override void Draw(Painter painter)
    {
        var (area, length) = (Area, List.Content.Size.Y);
        if (length < area.Size.Y + 1) return;
        var size = area.Size.Y * area.Size.Y / length;
        var top = area.Max.Y - Math.Clamp(List.Position.Y / List.MaxPosition.Y, 0, 1) * (area.Size.Y - size);
        painter.RoundedRect(new Rect(new(area.Max.X - Width, area.Min.Y), area.Max), Width, Theme.Mist);
        painter.RoundedRect(new Rect(new(area.Max.X - Width, top - size), new(area.Max.X, top)), Width, Theme.FaintInk);
    }
}
