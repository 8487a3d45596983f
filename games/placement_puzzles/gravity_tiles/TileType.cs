namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The content of a cell. In the file of a level, each number is lower by 1.</summary>
public enum TileType { Empty, Block, Player, Spike, EndFlag }
