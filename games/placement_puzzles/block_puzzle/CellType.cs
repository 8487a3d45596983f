namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>No cell at all, one that is filled for good, or one that a shape has to cover.</summary>
public enum CellType { Blank, Block, Normal }
