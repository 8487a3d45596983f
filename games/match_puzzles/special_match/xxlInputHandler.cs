namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>Two neighbours change places when they are tapped one after the other, or when one is drawn onto the other.</summary>
public sealed class xxlInputHandler : Component
{
    public xxlGridManager gridManager;
    public xxlGameManager game;

    /// <summary>Under the finger.</summary>
    Cell? selectedTile;

    /// <summary>Tapped before.</summary>
    Cell? firstSelectedTile;

    Board<xxlTile> Grid => gridManager.grid;
    bool IsListening => game.isGameActive && !gridManager.isProcessing;

    protected override void OnStart()
    {
        Grid.Pressed.Add(Press);
        Grid.Entered.Add(Swipe);
        Grid.Released.Add(() => selectedTile = null);
    }

    void Press(Cell cell)
    {
        if (!IsListening) return;
        Sound.Play(Sounds.Place);
        var first = firstSelectedTile;
        Select(null);
        if (Grid.PieceAt(cell) is xxlSpecialTile) gridManager.ActivateSpecialTile(cell);
        else if (first is { } other && other.IsBeside(cell)) gridManager.SwapTiles(other, cell);
        else
        {
            selectedTile = cell;
            if (first != cell) Select(cell);
        }
    }

    void Swipe(Cell cell)
    {
        if (!IsListening || selectedTile is not { } from) return;
        selectedTile = null;
        Select(null);
        if (gridManager.KindAt(cell) != null) gridManager.SwapTiles(from, cell);
    }

    void Select(Cell? cell)
    {
        if (firstSelectedTile is { } before && Grid.PieceAt(before) is { } old) old.IsSelected = false;
        firstSelectedTile = cell;
        if (cell is not { } chosen || Grid.PieceAt(chosen) is not { } tile) return;
        tile.IsSelected = true;
        tile.Pop(1.1f);
    }
}
