namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The content of a cell. Level files store each value minus 1.</summary>
public enum TileType { Empty, Block, Player, Spike, EndFlag }
