namespace Whale.LinePuzzles.DotLines;

/// <summary>A cell of the board. It takes the colour of the line that runs over it.</summary>
public sealed class LiGridNode : Component
{
    static readonly Color defaultColor = Color.White.WithAlpha(0.1f);

    public required Picture sprite;
    public int row, column;

    /// <summary>What is on it.</summary>
    public LiDot? dot;
    public LiLine? line;

    protected override void OnCreate() => sprite.Tint = defaultColor;

    public void SetOccupied(LiLine? by)
    {
        line = by;
        sprite.StopTweens();
        sprite.ColorTo(by ? by.lineColor.WithAlpha(0.4f) : defaultColor, 0.3f);
    }

    public bool IsNextTo(LiGridNode other) => Math.Abs(row - other.row) + Math.Abs(column - other.column) == 1;
}
