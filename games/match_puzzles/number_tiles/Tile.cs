namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>A tile on the board. It shows an animal and a number.</summary>
public sealed class Tile : Component
{
    public required RoundedPanel background;
    public required Picture animal;
    public required Label text;

    /// <summary>Whether the tile has already merged in this move, so that it can't merge again.</summary>
    public bool locked;

    public TileState state { get; private set; } = null!;

    public void SetState(TileState newState)
    {
        state = newState;
        background.Color = newState.backgroundColor;
        animal.Art = newState.animal;
        text.Text = $"{newState.number}";
        text.Tint = newState.textColor;
    }
}
