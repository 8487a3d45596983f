namespace Whale.PlacementPuzzles.BlockPuzzle;

public enum LevelType { Square, Triangle, Hexagon }
