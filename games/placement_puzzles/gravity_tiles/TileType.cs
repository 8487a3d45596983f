namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>What stands in a cell. A level's file writes each as its number less one.</summary>
public enum TileType { Empty, Block, Player, Spike, EndFlag }
