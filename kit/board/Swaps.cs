namespace Whale.Kit;

/// <summary>Lets the player swap two neighbouring pieces on a board, by tapping both or by dragging one onto the other.</summary>
/// <param name="isOpen">Returns whether the player can choose pieces now.</param>
public sealed class Swaps<T>(Board<T> board, Func<bool> isOpen) : Component where T : Entity
{
    Cell? underFinger, chosen;

    /// <summary>Raised when the player selects a piece. Tapping a neighbour then swaps the two.</summary>
    public Signal<T> Chosen { get; } = new();

    public Signal<T> Deselected { get; } = new();

    /// <summary>Raised with the two cells to swap. The game has to swap the pieces itself.</summary>
    public Signal<(Cell One, Cell Other)> SwapRequested { get; } = new();

    /// <summary>Called with each tapped cell. Return true if the game has handled the tap, so that the piece isn't selected.</summary>
    public Func<Cell, bool> HandleTap { get; set; } = _ => false;

    protected override void OnCreate()
    {
        board.Pressed.Add(Press);
        board.Entered.Add(Draw);
        board.Released.Add(() => underFinger = null);
    }

    void Press(Cell cell)
    {
        if (!isOpen()) return;
        Sound.Play(Sounds.Place);
        var first = chosen;
        Deselect();
        if (HandleTap(cell)) return;
        if (first is { } other && other.IsBeside(cell)) SwapRequested.Raise((other, cell));
        else
        {
            underFinger = cell;
            if (first != cell) Choose(cell);
        }
    }

    void Draw(Cell cell)
    {
        if (!isOpen() || underFinger is not { } from) return;
        Deselect();
        SwapRequested.Raise((from, cell));
    }

    void Choose(Cell cell)
    {
        if (board.PieceAt(cell) is not { } piece) return;
        chosen = cell;
        Chosen.Raise(piece);
    }

    void Deselect()
    {
        if (chosen is { } cell && board.PieceAt(cell) is { } piece) Deselected.Raise(piece);
        (chosen, underFinger) = (null, null);
    }

    /// <summary>Deselects the selected piece. Returns false if no piece was selected.</summary>
    protected override bool OnBack()
    {
        var wasChosen = chosen != null;
        Deselect();
        return wasChosen;
    }
}
