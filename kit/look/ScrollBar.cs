namespace Whale.Kit;

/// <summary>A thin scroll bar at the right edge of a list. The player can drag it.</summary>
sealed class ScrollBar : Drawable
{
    const float Width = 16;

    /// <summary>Width of the area in which the player can drag the bar. It is wider than the bar, which would be hard to hit.</summary>
    const float GripWidth = 40;

    /// <summary>Whether the player drags the bar, and not the content of the list.</summary>
    bool isDragged;

    /// <summary>A list on the same node.</summary>
    public required ScrollList List { get; init; }

    protected override void OnPointerDragStart()
    {
        var previousPointerPosition = Input.PointerPosition - Input.PointerDelta;
        var grabbedPoint = Node.Get<Box>()!.ScreenToLocal(previousPointerPosition);
        isDragged = grabbedPoint.X > Area.Max.X - GripWidth;
        if (isDragged) List.Stop(); // Otherwise, the content would follow the finger.
    }

    protected override void OnPointerDrag()
    {
        if (!isDragged) return;
        var contentPerPoint = List.Content.Size.Y / Area.Size.Y;
        var y = List.Position.Y - Input.PointerDelta.Y * contentPerPoint;
        List.Position = List.Position with { Y = Math.Clamp(y, 0, List.MaxPosition.Y) };
    }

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
