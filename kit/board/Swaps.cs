namespace Whale.Kit;

/// <summary>
/// Hears which two neighbours on a board are to change places: they are tapped one after the other, or one is drawn onto the other.
/// </summary>
/// <param name="isOpen">Whether the board listens to the finger.</param>
public sealed class Swaps<T>(Board<T> board, Func<bool> isOpen) : Component where T : Entity
{
    Cell? underFinger, chosen;

    /// <summary>A piece was tapped, of which nothing else is known yet.</summary>
    public Signal<T> Chosen { get; } = new();

    public Signal<T> Deselected { get; } = new();

    /// <summary>The two cells.</summary>
    public Signal<(Cell One, Cell Other)> SwapRequested { get; } = new();

    /// <summary>What a tap does by itself. It is told the cell, and tells whether there was something to do.</summary>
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

    /// <summary>Who has changed their mind goes back before anything else does.</summary>
    protected override bool OnBack()
    {
        var wasChosen = chosen != null;
        Deselect();
        return wasChosen;
    }
}
