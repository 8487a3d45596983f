namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>What a tile shows. Two tiles with the same state merge into one with the next state.</summary>
public sealed record TileState(int number, Art animal, Color backgroundColor);
