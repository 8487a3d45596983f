namespace Whale.Kit;

/// <summary>
/// Lets the player choose two neighbours on a board to be swapped: by tapping one after the other, or by dragging one onto the other.
/// </summary>
/// <param name="isOpen">Whether the player may choose pieces now.</param>
public sealed class Swaps<T>(Board<T> board, Func<bool> isOpen) : Component where T : Entity
{
    Cell? underFinger, chosen;

    /// <summary>Raised when a first piece is tapped.</summary>
    public Signal<T> Chosen { get; } = new();

    public Signal<T> Deselected { get; } = new();

    /// <summary>Raised with the two cells to be swapped. The game performs the swap.</summary>
    public Signal<(Cell One, Cell Other)> SwapRequested { get; } = new();

    /// <summary>Handles a tap that does something by itself. Returns false if the tap only chooses a piece.</summary>
    public Func<Cell, bool> Tap { get; set; } = _ => false;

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
        if (Tap(cell)) return;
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

    /// <summary>Going back first deselects the chosen piece.</summary>
    protected override bool OnBack()
    {
        var wasChosen = chosen != null;
        Deselect();
        return wasChosen;
    }
}
