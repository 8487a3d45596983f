namespace Whale.LinePuzzles.LiquidSort;

/// <summary>A layer of one colour in a tube.</summary>
/// <param name="groupId">The colour: the digit '0' stands for the first one of <see cref="Props.Colors"/>.</param>
/// <param name="value">Height in units. It isn't a whole number while water is poured.</param>
public sealed class dspLiquid(char groupId, float value)
{
    public char GroupId { get; } = groupId;
    public float Value { get; set; } = value;
    public Color Color => Props.Colors[GroupId - '0'];
}
