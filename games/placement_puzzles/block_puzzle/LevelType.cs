namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>Shape of the cells in a level.</summary>
public enum LevelType { Square, Triangle, Hexagon }
