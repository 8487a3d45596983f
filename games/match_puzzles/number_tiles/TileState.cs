namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>What a tile shows. Two that are equal become one of the next state.</summary>
public sealed record TileState(int number, Art animal, Color backgroundColor);
