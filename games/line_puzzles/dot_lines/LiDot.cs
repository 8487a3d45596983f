namespace Whale.LinePuzzles.DotLines;

/// <summary>A dot on the board. There are two dots of each colour, which the child connects with a line.</summary>
public sealed class LiDot : Component
{
    public required Picture sprite;
    public Color dotColor;

    /// <summary>The line that connects this dot to the other one of its colour.</summary>
    public LiLine? connectedLine { get; set; }

    /// <summary>Whether there is such a line. It may have been destroyed.</summary>
    public bool IsConnected => connectedLine;

    protected override void OnCreate()
    {
        sprite.Tint = dotColor;
        this.PunchScale();
    }
}
