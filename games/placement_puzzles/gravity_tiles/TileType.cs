namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>What is in a cell. The file of a level holds these numbers reduced by 1.</summary>
public enum TileType { Empty, Block, Player, Spike, EndFlag }
