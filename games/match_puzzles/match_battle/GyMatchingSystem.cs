namespace Whale.MatchPuzzles.MatchBattle;

/// <summary>The child draws a line through at least three equal skills that touch each other, and the hero uses it.</summary>
public sealed class GyMatchingSystem : Component
{
    public const int gridWidth = 8, gridHeight = 8, minMatchCount = 3;
    public const float cellSize = 106;

    readonly List<Cell> selectedCells = [];

    public Board<GyIcon> board;

    /// <summary>Takes the skill, and how many were linked.</summary>
    public required Action<GySkillType, int> Cast;

    bool isProcessingMatch;

    /// <summary>Whether the board listens to the finger.</summary>
    public bool IsOpen { get; set; }

    protected override void OnStart()
    {
        board.IsDiagonal = true;
        board.Pressed.Add(StartSelection);
        board.Entered.Add(UpdateSelection);
        board.Released.Add(EndSelection);
    }

    public void InitializeGrid()
    {
        StopRoutines();
        (isProcessingMatch, IsOpen) = (false, true);
        selectedCells.Clear();
        Deal();
    }

    /// <summary>Deals again until something can be linked.</summary>
    void Deal()
    {
        do
        {
            foreach (var cell in board.Cells) board.Take(cell)?.Node.Destroy();
            board.Refill(_ => NewIcon());
        }
        while (!HasChain);
    }

    /// <summary>Whether some icon touches two others of its kind.</summary>
    bool HasChain => board.Cells.Any(cell => board.Cells.Count(other => other.Touches(cell) && board.PieceAt(other)!.skillType == board.PieceAt(cell)!.skillType) >= minMatchCount - 1);

    GyIcon NewIcon()
    {
        var icon = new GyIcon { skillType = (GySkillType)Random.Range(0, 7) };
        Drawing(icon, cellSize * 0.9f, cellSize * 0.9f);
        return icon;
    }

    void StartSelection(Cell cell)
    {
        if (IsOpen && !isProcessingMatch && board.PieceAt(cell)) Select(cell);
    }

    /// <summary>Going back by one cell takes the last one away again.</summary>
    void UpdateSelection(Cell cell)
    {
        if (selectedCells.Count == 0 || board.PieceAt(cell) is not { } icon) return;
        if (selectedCells.Count > 1 && cell == selectedCells[^2]) Deselect(selectedCells.Count - 1);
        else if (!selectedCells.Contains(cell) && cell.Touches(selectedCells[^1]) && icon.skillType == board.PieceAt(selectedCells[0])!.skillType) Select(cell);
    }

    void EndSelection()
    {
        if (selectedCells.Count >= minMatchCount) Run(ProcessMatches());
        else while (selectedCells.Count > 0) Deselect(selectedCells.Count - 1);
    }

    void Select(Cell cell)
    {
        selectedCells.Add(cell);
        var icon = board.PieceAt(cell)!;
        icon.isSelected = true;
        icon.ScaleTo(1.08f, 0.08f);
        Sound.Play(Sounds.Combo(selectedCells.Count));
    }

    void Deselect(int place)
    {
        if (board.PieceAt(selectedCells[place]) is { } icon)
        {
            icon.isSelected = false;
            icon.ScaleTo(1, 0.08f);
        }
        selectedCells.RemoveAt(place);
    }

    IEnumerator<Wait> ProcessMatches()
    {
        isProcessingMatch = true;
        Cast(board.PieceAt(selectedCells[0])!.skillType, selectedCells.Count);
        foreach (var cell in selectedCells)
        {
            var icon = board.Take(cell)!;
            icon.Burst();
            icon.ScaleTo(0, 0.12f).Then(icon.Node.Destroy);
        }
        selectedCells.Clear();
        yield return Wait.Seconds(0.12f);
        board.Fall();
        yield return board.Refill(_ => NewIcon());
        if (!HasChain) Deal();
        isProcessingMatch = false;
    }
}
