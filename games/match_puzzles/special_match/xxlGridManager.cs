namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>
/// Lets the child swap animals to make lines of three or more. Lines are cleared, and new tiles fall from above. Clearing four or more
/// tiles together also leaves a special tile, which clears many others when the child taps it.
/// </summary>
public sealed class xxlGridManager : Component
{
    /// <summary>Seconds that cleared tiles take to disappear.</summary>
    const float MatchTime = 0.3f;

    // Number of columns and rows of the board.
    public int gridWidth = 8;
    public int gridHeight = 8;

    /// <summary>Width and height of a cell, in points. There is room for a board of 1000 x 1000 points.</summary>
    public float tileSize = 125;

    /// <summary>Seconds that two tiles take to change places.</summary>
    public float moveDuration = 0.3f;

    public Board<xxlTile> grid;
    public xxlGameManager game;

    /// <summary>
    /// A swap that makes a line, or null if only a special tile helps. It is cached, because the search is too slow for every frame.
    /// </summary>
    (Cell One, Cell Other)? usefulSwap;

    /// <summary>Whether tiles are moving. Taps are ignored meanwhile.</summary>
    public bool isProcessing { get; private set; }

    /// <summary>Width and height of a tile, which is slightly smaller than its cell.</summary>
    float VisibleTileSize => tileSize * 0.88f;

    protected override void OnStart()
    {
        grid.MoveTime = moveDuration;
        var swaps = new Swaps<xxlTile>(grid, canChoose: () => game.IsPlaying && !isProcessing) { HandleTap = ActivateSpecialTile };
        grid.Node.Add(swaps);
        swaps.Chosen.Add(SelectTile);
        swaps.Deselected.Add(tile => tile.IsSelected = false);
        swaps.SwapRequested.Add(pair => SwapTiles(pair.One, pair.Other));

        static void SelectTile(xxlTile tile)
        {
            tile.IsSelected = true;
            tile.PunchScale(1.1f);
        }
    }

    /// <summary>Returns the kind of animal at a cell, or null if there is none, as for a special tile.</summary>
    public int? KindAt(Cell cell) => grid.PieceAt(cell)?.tileType;

    // ---- Clearing and filling the board ----

    public void Clear()
    {
        StopCoroutines();
        isProcessing = false;
        DestroyTiles();
    }

    void DestroyTiles()
    {
        foreach (var tile in grid.Pieces) tile.Node.Destroy();
    }

    public void InitializeGrid()
    {
        StopCoroutines();
        Run(FillGrid());
    }

    /// <summary>Fills the board with new tiles. They contain no line yet, but at least one swap that makes a line.</summary>
    IEnumerator<Wait> FillGrid()
    {
        isProcessing = true;
        do
        {
            DestroyTiles();
            yield return grid.Refill(SpawnTileWithoutLine);
            usefulSwap = FindMove();
        }
        while (usefulSwap == null);
        isProcessing = false;
    }

    /// <summary>Creates a random tile that forms no line at this cell.</summary>
    xxlTile SpawnTileWithoutLine(Cell cell)
    {
        var kind = Lines.KindWithoutLine(cell, KindAt, pickKind: RandomKind);
        return SpawnTile(kind);
    }

    int RandomKind() => Random.Range(0, Props.Kinds.Length);

    public xxlTile SpawnTile(int kind) => Drawing(new xxlTile { tileType = kind }, VisibleTileSize, VisibleTileSize);

    public void SpawnSpecialTile(SpecialType type, Cell cell)
    {
        var special = Drawing(new xxlSpecialTile { specialType = type }, VisibleTileSize, VisibleTileSize);
        grid.Put(special, cell);
        special.Node.UniformScale = 0;
        special.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        Sound.Play(Sounds.Gift);
    }

    // ---- Hints ----

    /// <summary>Returns two cells whose tiles can be swapped to make a line, or null if there are none.</summary>
    public (Cell One, Cell Other)? FindMove() => Lines.FindSwap(grid.Cells, KindAt);

    /// <summary>Lets the guide hand show a useful swap. If there is none, it taps a special tile.</summary>
    protected override void OnUpdate()
    {
        if (!game.IsPlaying || isProcessing) return;
        if (usefulSwap is { } swap)
        {
            var offset = grid.PositionOf(swap.Other) - grid.PositionOf(swap.One);
            game.ShowGuideHand(grid.PieceAt(swap.One)!, drag: offset);
            return;
        }
        game.ShowGuideHand(grid.Pieces.OfType<xxlSpecialTile>().First());
    }

    // ---- Moves ----

    void SwapTiles(Cell cell, Cell other)
    {
        var areAnimals = KindAt(cell) != null && KindAt(other) != null;
        if (areAnimals) Run(RunMove(steps: TrySwap(cell, other)));
    }

    /// <summary>Clears the range of the special tile at a cell. Returns false if there is none.</summary>
    bool ActivateSpecialTile(Cell cell)
    {
        if (grid.PieceAt(cell) is not xxlSpecialTile) return false;
        Run(RunMove(steps: ClearRange(cell)));
        return true;
    }

    /// <summary>Runs the steps of a move, and ignores taps meanwhile. If no other move is possible then, fills the board again.</summary>
    IEnumerator<Wait> RunMove(IEnumerator<Wait> steps)
    {
        isProcessing = true;
        yield return Wait.For(steps);
        isProcessing = false;
        usefulSwap = FindMove();
        var isStuck = usefulSwap == null && !grid.Pieces.OfType<xxlSpecialTile>().Any();
        if (isStuck) InitializeGrid();
    }

    /// <summary>Swaps two animals and clears the lines that this makes. If it makes none, swaps the animals back.</summary>
    IEnumerator<Wait> TrySwap(Cell cell, Cell other)
    {
        Sound.Play(Sounds.Whoosh);
        yield return grid.Swap(cell, other);
        var makesLine = Lines.Through(cell, KindAt).Count > 0 || Lines.Through(other, KindAt).Count > 0;
        if (makesLine)
        {
            yield return Wait.For(ProcessMatches());
        }
        else
        {
            // The tile that the child has moved is now on the other cell.
            grid.PieceAt(other)!.MarkWrong();
            yield return grid.Swap(cell, other);
        }
        game.ResetCombo();
    }

    /// <summary>Clears lines until the falling tiles form no new ones.</summary>
    IEnumerator<Wait> ProcessMatches()
    {
        while (FindLineCells() is { Count: > 0 } lineCells)
        {
            Sound.Play(Sounds.Combo(game.comboCount + 1));
            yield return Wait.For(ClearForPoints(lineCells));
            yield return grid.DropPieces();
            if (SpecialFor(lineCells.Count) is { } type)
            {
                // The special tile lands on top of a column that has just lost tiles. `grid.Cells` begins with the lowest row.
                var leftmostColumn = lineCells.Min(cell => cell.X);
                var lowestFreeCell = grid.Cells.First(cell => cell.X == leftmostColumn && grid.IsFree(cell));
                SpawnSpecialTile(type, lowestFreeCell);
            }
            yield return grid.Refill(_ => SpawnTile(RandomKind()));
        }
    }

    /// <summary>Returns all cells that are part of a line of at least three equal tiles.</summary>
    List<Cell> FindLineCells() => Lines.ThroughAny(grid.CellsFrom(Cell.Left), KindAt);

    /// <summary>Returns the special tile that the child gets for clearing this many tiles together, or null.</summary>
    SpecialType? SpecialFor(int tileCount) => tileCount switch
    {
        < 4 => null,
        4 => Random.Chance(0.5f) ? SpecialType.Row : SpecialType.Column,
        _ => SpecialType.Bomb,
    };

    /// <summary>Uses up the special tile at a cell, and clears all animals in its range.</summary>
    IEnumerator<Wait> ClearRange(Cell specialCell)
    {
        var special = (xxlSpecialTile)grid.RemovePiece(specialCell)!;
        Sound.Play(Sounds.Explosion);
        ShakeScreen(12);
        special.ShowBurst(Theme.Amber, BurstLook.Ring);
        special.Node.BringToFront();
        special.ScaleTo(1.5f, 0.2f).ThenStart(special.ScaleTo(0, 0.2f)).Then(special.Node.Destroy);
        yield return Wait.Seconds(MatchTime);

        Cell[] clearedCells = [.. grid.Cells.Where(cell => KindAt(cell) != null && special.Reaches(cell - specialCell))];
        yield return Wait.For(ClearForPoints(clearedCells));
        yield return grid.DropPieces();
        yield return grid.Refill(_ => SpawnTile(RandomKind()));
        yield return Wait.For(ProcessMatches());
        game.ResetCombo();
    }

    /// <summary>Removes the tiles in these cells, and adds their points to the score.</summary>
    IEnumerator<Wait> ClearForPoints(IReadOnlyList<Cell> cells)
    {
        var tiles = cells.Select(cell => grid.RemovePiece(cell)!).ToArray();
        foreach (var tile in tiles)
        {
            tile.ShowBurst();
            tile.ScaleTo(1.2f, MatchTime / 2).ThenStart(tile.ScaleTo(0, MatchTime / 2)).Then(tile.Node.Destroy);
        }
        var points = game.AddScore(tiles.Length);
        // There are no points after the end of the round, or if a special tile had no animals in its range.
        if (points > 0)
        {
            var middleTile = tiles[tiles.Length / 2];
            middleTile.ShowFloatingText($"+{points}");
        }
        yield return Wait.Seconds(MatchTime);
    }
}
