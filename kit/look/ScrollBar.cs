namespace Whale.Kit;

/// <summary>A thin scroll bar at the right edge of a list. The player can drag it.</summary>
sealed class ScrollBar : Drawable
{
    const float Width = 16;

    /// <summary>Distance from the thumb at which the player can still grab it, because the thumb alone would be hard to hit.</summary>
    const float GripMargin = 14;

    /// <summary>Whether the player has pressed the thumb. A finger that slides onto it later drags the content of the list.</summary>
    bool isGrabbed;

    /// <summary>A list on the same node.</summary>
    public required ScrollList List { get; init; }

    /// <summary>The part of the bar that shows which part of the content is visible.</summary>
    Rect Thumb
    {
        get
        {
            var visibleHeight = Area.Size.Y;
            var height = visibleHeight * visibleHeight / List.Content.Size.Y;
            var scrolledFraction = Math.Clamp(List.Position.Y / List.MaxPosition.Y, 0, 1);
            var top = Area.Max.Y - scrolledFraction * (visibleHeight - height);
            return new(new(Area.Max.X - Width, top - height), new(Area.Max.X, top));
        }
    }

    protected override void OnUpdate()
    {
        if (!Input.WasPointerPressed) return;
        var pressedPoint = Node.Get<Box>()!.ScreenToLocal(Input.PointerPosition);
        isGrabbed = Thumb.Grown(GripMargin).Contains(pressedPoint);
    }

    protected override void OnPointerDragStart()
    {
        // The list comes first on the node, so it has already begun to drag its content.
        if (isGrabbed) List.Stop();
    }

    protected override void OnPointerDrag()
    {
        if (!isGrabbed) return;
        var contentPerPoint = List.Content.Size.Y / Area.Size.Y;
        var y = List.Position.Y - Input.PointerDelta.Y * contentPerPoint;
        List.Position = List.Position with { Y = Math.Clamp(y, 0, List.MaxPosition.Y) };
    }

    protected override void Draw(Painter painter)
    {
        var fitsWithoutScrolling = List.MaxPosition.Y == 0;
        if (fitsWithoutScrolling) return;

        var track = new Rect(new(Area.Max.X - Width, Area.Min.Y), Area.Max);
        painter.RoundedRect(track, Width, Theme.Mist);
        painter.RoundedRect(Thumb, Width, Theme.FaintInk);
    }
}
