namespace Whale.LinePuzzles.DotLines;

/// <summary>A dot on the board. There are two dots of each colour, which the child connects with a line.</summary>
public sealed class LiDot : Component
{
    public required Picture sprite;
    public required Face face;
    public Color dotColor;

    /// <summary>The dot grows to this scale for a moment when the child touches it.</summary>
    public float touchScale = 1.2f;

    /// <summary>The line that connects this dot to the other one of its colour, or null.</summary>
    public LiLine? connectedLine { get; set; }

    public bool IsConnected => connectedLine;

    protected override void OnCreate()
    {
        sprite.Tint = dotColor;
        face.HasOneEye = LiLevelData.OneEyedColors.Contains(dotColor);
        this.PunchScale(touchScale);
    }
}
