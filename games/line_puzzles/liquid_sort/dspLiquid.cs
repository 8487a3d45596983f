namespace Whale.LinePuzzles.LiquidSort;

/// <summary>A layer of one colour in a tube. <see cref="Value"/> is its height in units.</summary>
public sealed class dspLiquid(char groupId, float value)
{
    public char GroupId { get; } = groupId;
    public float Value { get; set; } = value;
    public Color Color => Props.Colors[GroupId - '0'];
}
