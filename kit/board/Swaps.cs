namespace Whale.Kit;

/// <summary>Lets the player swap two neighbouring pieces on a board, by tapping both or by dragging one onto the other.</summary>
/// <param name="canChoose">Returns whether the player can choose pieces now.</param>
public sealed class Swaps<T>(Board<T> board, Func<bool> canChoose) : Component where T : Entity
{
    Cell? chosenCell;

    /// <summary>Time of the last tap on the selected piece.</summary>
    double lastTapTime;

    /// <summary>The cell from which the player can drag a piece onto a neighbour.</summary>
    Cell? dragStart;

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
        board.Entered.Add(Drag);
        board.Released.Add(() => dragStart = null);
    }

    void Press(Cell cell)
    {
        if (!canChoose()) return;
        Sound.Play(Sounds.Place);
        var previousCell = chosenCell; // Deselect() clears chosenCell.
        Deselect();
        if (HandleTap(cell)) return;
        if (previousCell is { } previous && previous.IsBeside(cell))
        {
            SwapRequested.Raise((previous, cell));
            return;
        }

        // Instead of tapping a neighbour next, the player can drag this piece onto it.
        dragStart = cell;
        // A second tap on the same piece only deselects it, unless the player taps everything twice.
        var isDoubleTap = Time.Now - lastTapTime < Game.UsualReaction;
        if (cell != previousCell || isDoubleTap) Choose(cell);
    }

    void Drag(Cell cell)
    {
        if (!canChoose() || dragStart is not { } start) return;
        // The finger may have moved on while the player couldn't choose pieces.
        if (!start.IsBeside(cell)) return;
        Deselect();
        SwapRequested.Raise((start, cell));
    }

    void Choose(Cell cell)
    {
        if (board.PieceAt(cell) is not { } piece) return;
        chosenCell = cell;
        lastTapTime = Time.Now;
        Chosen.Raise(piece);
    }

    /// <summary>Deselects the selected piece, and ends the drag, so that each drag requests only one swap.</summary>
    void Deselect()
    {
        if (chosenCell is { } cell && board.PieceAt(cell) is { } piece) Deselected.Raise(piece);
        chosenCell = null;
        dragStart = null;
    }

    /// <summary>Deselects the selected piece. Returns false if no piece was selected.</summary>
    protected override bool OnBack()
    {
        var wasSelected = chosenCell != null;
        Deselect();
        return wasSelected;
    }
}
