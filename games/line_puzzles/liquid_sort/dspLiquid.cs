namespace Whale.LinePuzzles.LiquidSort;

/// <summary>One colour in a tube, so many units high.</summary>
public sealed class dspLiquid(char groupId, float value)
{
    public char GroupId { get; } = groupId;
    public float Value { get; set; } = value;
    public Color Color => Props.Colors[GroupId - '0'];
}
