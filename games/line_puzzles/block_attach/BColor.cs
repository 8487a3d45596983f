namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// The first three are paints. The next three are mixtures: the number of each is the sum of the numbers of its two paints. All other
/// combinations turn black.
/// </summary>
public enum BColor { Yellow = 2, Cyan, Teal, Red, Green, Blue, Black }
