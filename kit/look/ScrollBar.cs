namespace Whale.Kit;

/// <summary>Draws a thin scroll bar at the right edge of a list.</summary>
sealed class ScrollBar : Drawable
{
    /// <summary>Width of the area in which the player can drag the bar. It is wider than the bar, which would be hard to hit.</summary>
    public const float GripWidth = 40;

    const float Width = 16;

    public required ScrollList List { get; init; }

    protected override void Draw(Painter painter)
    {
        var fitsWithoutScrolling = List.MaxPosition.Y == 0;
        if (fitsWithoutScrolling) return;

        var visibleHeight = Area.Size.Y;
        var contentHeight = List.Content.Size.Y;
        var track = new Rect(new(Area.Max.X - Width, Area.Min.Y), Area.Max);
        var thumbHeight = visibleHeight * visibleHeight / contentHeight;
        var scrolledFraction = Math.Clamp(List.Position.Y / List.MaxPosition.Y, 0, 1);
        var thumbTop = Area.Max.Y - scrolledFraction * (visibleHeight - thumbHeight);
        var thumb = new Rect(new(track.Min.X, thumbTop - thumbHeight), new(track.Max.X, thumbTop));
        painter.RoundedRect(track, Width, Theme.Mist);
        painter.RoundedRect(thumb, Width, Theme.FaintInk);
    }
}
