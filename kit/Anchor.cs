namespace Whale.Kit;

/// <summary>An edge or a corner of the parent element, for <see cref="LayoutExtensions.At{T}(T, Anchor)"/>.</summary>
public readonly record struct Anchor(float X, float Y)
{
    public static readonly Anchor TopLeft = new(0, 1);
    public static readonly Anchor Top = new(0.5f, 1);
    public static readonly Anchor TopRight = new(1, 1);
    public static readonly Anchor Left = new(0, 0.5f);
    public static readonly Anchor Right = new(1, 0.5f);
    public static readonly Anchor BottomLeft = new(0, 0);
    public static readonly Anchor Bottom = new(0.5f, 0);
    public static readonly Anchor BottomRight = new(1, 0);

    internal Vector2 Point => new(X, Y);

    /// <summary>Returns the pivot for an element that is attached here. Elements in the top row are centred on one line.</summary>
    internal Vector2 PivotFor(bool isColumn) => IsInTopRow(isColumn) ? new(X, 0.5f) : Point;

    /// <summary>Returns the offset from this anchor to the pivot of an element that is attached to it, in screen points.</summary>
    /// <param name="isColumn">Whether the element is a column of other elements.</param>
    internal Vector2 OffsetFor(bool isColumn)
    {
        // Points away from the edges at which the element is attached: (1, 1) at the lower left corner, (0, 1) at the lower edge. In the
        // top row, the pivot is at half of the height, so y is 0. There, `topRowOffset` already includes the margin.
        var directionInwards = (new Vector2(0.5f) - PivotFor(isColumn)) * 2;
        var marginOffset = directionInwards * Theme.Margin;
        var topRowOffset = new Vector2(0, IsInTopRow(isColumn) ? -Theme.TopRowDistance : 0);
        return marginOffset + OffsetFromCorner + topRowOffset;
    }

    /// <summary>
    /// Whether the element is in one row with the back button and the clock. A column is taller than this row, so its upper edge is at the
    /// screen's margin instead.
    /// </summary>
    bool IsInTopRow(bool isColumn) => Y == 1 && !isColumn;

    /// <summary>Leaves room for the back button in the upper left corner of every game, and for the clock in the upper right one.</summary>
    Vector2 OffsetFromCorner
    {
        get
        {
            const float backButtonWidth = Theme.ControlHeight; // The button is round.
            if (this == TopLeft) return new(backButtonWidth + Theme.Margin, 0);
            if (this == TopRight) return new(-Theme.ClockWidth - Theme.Margin, 0);
            return default;
        }
    }
}
