namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Kinds of cells: outside the board, filled from the start, or to be covered by a shape.</summary>
public enum CellType { Blank, Block, Normal }
