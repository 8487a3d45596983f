namespace Whale.LinePuzzles.BlockAttach;

/// <summary>
/// Yellow, Cyan and Teal are paints. Mixing two of them adds their values: Yellow + Teal = Green. <see cref="PieceBlock"/> sets the colours
/// on the screen.
/// </summary>
public enum BColor { Yellow = 2, Cyan, Teal, Red, Green, Blue, Black }
