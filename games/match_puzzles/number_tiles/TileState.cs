namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>What a tile shows. Two tiles of the same state merge into one of the next state.</summary>
public sealed record TileState(int number, Art animal, Color backgroundColor);
