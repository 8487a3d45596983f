namespace Whale.LinePuzzles.DotLines;

/// <summary>One of the two dots of a colour.</summary>
public sealed class LiDot : Component
{
    public required Picture sprite;
    public Color dotColor;

    /// <summary>The line that connects this dot to the other one of its colour.</summary>
    public LiLine? connectedLine { get; set; }

    protected override void OnCreate()
    {
        sprite.Tint = dotColor;
        this.Pop();
    }
}
