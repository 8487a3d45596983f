namespace Whale.LinePuzzles.BlockAttach;

/// <summary>Colours whose values add up when they mix: Yellow + Teal = Green.</summary>
public enum BColor { Yellow = 2, Cyan, Teal, Red, Green, Blue, Black }
