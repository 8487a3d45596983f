namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// The first three are paints, the next three what two of them give: the sum of their numbers. What doesn't mix turns black.
/// </summary>
public enum BColor { Yellow = 2, Cyan, Teal, Red, Green, Blue, Black }
