namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>What is in a cell. In the file of a level, these numbers are lower by 1.</summary>
public enum TileType { Empty, Block, Player, Spike, EndFlag }
