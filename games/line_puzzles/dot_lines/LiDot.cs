namespace Whale.LinePuzzles.DotLines;

/// <summary>One of the two dots of a colour.</summary>
public sealed class LiDot : Component
{
    public required Picture sprite;
    public Color dotColor;
    public LiGridNode gridNode = null!;

    /// <summary>The line that begins or ends here.</summary>
    public LiLine? connectedLine => gridNode.line;

    public bool isConnected => connectedLine;

    protected override void OnCreate()
    {
        gridNode.dot = this;
        sprite.Tint = dotColor;
        this.Pop();
    }
}
