namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>The number and look of a tile. Two tiles with the same state merge into one with the next state.</summary>
public sealed record TileState(int number, Art animal, Color backgroundColor)
{
    /// <summary>Colour of the number. A dark background needs a light one.</summary>
    public Color textColor { get; init; } = Theme.Ink;
}
