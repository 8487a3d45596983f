namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Three paints, their mixtures, and black. The number of a mixture is the sum of the numbers of its two paints. All other combinations
/// turn black.
/// </summary>
public enum BColor { Yellow = 2, Cyan, Teal, Red, Green, Blue, Black }
