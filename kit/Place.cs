namespace Whale.Kit;

/// <summary>Where on the screen, or in a panel, a thing is put: at an edge or in a corner.</summary>
public readonly record struct Place(float X, float Y)
{
    public static readonly Place TopLeft = new(0, 1);
    public static readonly Place Top = new(0.5f, 1);
    public static readonly Place TopRight = new(1, 1);
    public static readonly Place Left = new(0, 0.5f);
    public static readonly Place Right = new(1, 0.5f);
    public static readonly Place BottomLeft = new(0, 0);
    public static readonly Place Bottom = new(0.5f, 0);
    public static readonly Place BottomRight = new(1, 0);

    internal Vector2 Anchor => new(X, Y);

    /// <summary>All that stands at the top has its middle on one line, but for a column, which begins below the margin.</summary>
    internal Vector2 PivotOf(bool isColumn) => IsAtTop && !isColumn ? new(X, 0.5f) : Anchor;

    /// <summary>Keeps from the edges, and in the upper corners from what every game has there: the way back and the time.</summary>
    internal Vector2 OffsetOf(bool isColumn) =>
        (new Vector2(0.5f) - PivotOf(isColumn)) * 2 * Theme.Margin + CornerRoom - new Vector2(0, IsAtTop && !isColumn ? Theme.TopRow : 0);

    bool IsAtTop => Y == 1;

    Vector2 CornerRoom => this == TopLeft
        ? new(Theme.ControlHeight + Theme.Margin, 0)
        : this == TopRight ? new(-Theme.ClockWidth - Theme.Margin, 0) : default;
}
