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

    internal Vector2 PivotOf(bool isColumn) => IsAtTop && !isColumn ? new(X, 0.5f) : Point;

    /// <summary>Returns the offset between this anchor and an element that is attached to it, in screen points.</summary>
    /// <param name="isColumn">Whether the element is a column of other elements.</param>
    internal Vector2 OffsetOf(bool isColumn) =>
        (new Vector2(0.5f) - PivotOf(isColumn)) * 2 * Theme.Margin + CornerRoom - new Vector2(0, IsAtTop && !isColumn ? Theme.TopRow : 0);

    bool IsAtTop => Y == 1;

    Vector2 CornerRoom => this == TopLeft
        ? new(Theme.ControlHeight + Theme.Margin, 0)
        : this == TopRight ? new(-Theme.ClockWidth - Theme.Margin, 0) : default;
}
