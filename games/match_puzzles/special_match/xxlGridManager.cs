namespace Whale.MatchPuzzles.SpecialMatch;

/// <summary>Swaps tiles, and clears lines until none is left. Clearing four or more tiles together leaves a special tile.</summary>
public sealed class xxlGridManager : Component
{
    const float MatchTime = 0.3f;

    /// <summary>Seconds for which the child can't move a tile after a wrong swap. The pause discourages trying all swaps.</summary>
    const float WrongRest = 1;

    /// <summary>If the child makes no move for this many seconds, two tiles shake to hint at a useful swap.</summary>
    const float HintDelay = 4;

    const float HintInterval = 3;

    public Board<xxlTile> grid;
    public xxlGameManager game;

    float idle;
    bool isMoving;

    /// <summary>Whether taps are ignored, because tiles are moving or the child has to wait after a wrong swap.</summary>
    public bool isProcessing => isMoving || game.IsCoolingDown;

    protected override void OnStart()
    {
        grid.MoveTime = 0.3f;
        var swaps = grid.Node.Add(new Swaps<xxlTile>(grid, () => game.IsPlaying && !isProcessing) { HandleTap = ActivateSpecialTile });
        swaps.Chosen.Add(tile =>
        {
            tile.IsSelected = true;
            tile.PunchScale(1.1f);
        });
        swaps.Deselected.Add(tile => tile.IsSelected = false);
        swaps.SwapRequested.Add(pair => SwapTiles(pair.One, pair.Other));
    }

    public int? KindAt(Cell cell) => grid.PieceAt(cell)?.tileType;

    // ---- Clearing and filling the board ----

    public void Clear()
    {
        StopCoroutines();
        isMoving = false;
        foreach (var tile in grid.Pieces) tile.Node.Destroy();
    }

    public void InitializeGrid()
    {
        StopCoroutines();
        Run(Lay());
    }

    IEnumerator<Wait> Lay()
    {
        isMoving = true;
        do
        {
            foreach (var tile in grid.Pieces) tile.Node.Destroy();
            yield return grid.Refill(cell => SpawnTile(Lines.KindWithoutLine(cell, KindAt, RandomKind)));
        }
        while (FindMove() == null);
        isMoving = false;
    }

    int RandomKind() => Random.Range(0, Props.Kinds.Length);

    public static xxlTile SpawnTile(int kind) => Drawing(new xxlTile { tileType = kind }, xxlMatchScene.TileSize, xxlMatchScene.TileSize);

    public void SpawnSpecialTile(SpecialType type, Cell cell)
    {
        var special = Drawing(new xxlSpecialTile { specialType = type }, xxlMatchScene.TileSize, xxlMatchScene.TileSize);
        grid.Put(special, cell);
        special.Node.UniformScale = 0;
        special.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        Sound.Play(Sounds.Gift);
    }

    // ---- Hints ----

    public (Cell One, Cell Other)? FindMove() => Lines.FindSwap(grid.Cells, KindAt);

    protected override void OnUpdate()
    {
        idle = isProcessing || !game.IsPlaying ? 0 : idle + Time.Delta;
        if (idle < HintDelay) return;
        idle -= HintInterval;
        if (FindMove() is not var (cell, other)) return;
        grid.PieceAt(cell)!.Shake(9, 0.6f);
        grid.PieceAt(other)!.Shake(9, 0.6f);
    }

    // ---- Moves ----

    void SwapTiles(Cell cell, Cell other)
    {
        if (KindAt(cell) != null && KindAt(other) != null) Run(Resolve(Swap(cell, other)));
    }

    bool ActivateSpecialTile(Cell cell)
    {
        if (grid.PieceAt(cell) is not xxlSpecialTile) return false;
        Run(Resolve(Activate(cell)));
        return true;
    }

    /// <summary>Runs the steps of a move, and ignores taps until the move ends.</summary>
    IEnumerator<Wait> Resolve(IEnumerator<Wait> steps)
    {
        isMoving = true;
        yield return Wait.For(steps);
        isMoving = false;
        if (FindMove() == null && !grid.Pieces.OfType<xxlSpecialTile>().Any()) InitializeGrid();
    }

    IEnumerator<Wait> Swap(Cell cell, Cell other)
    {
        Sound.Play(Sounds.Whoosh);
        yield return grid.Swap(cell, other);
        if (Lines.Through(cell, KindAt).Count + Lines.Through(other, KindAt).Count > 0)
            yield return Wait.For(ProcessMatches());
        else
        {
            grid.PieceAt(other)!.MarkWrong();
            yield return grid.Swap(cell, other);
            game.CoolDown(WrongRest, grid);
        }
        game.ResetCombo();
    }

    /// <summary>Clears lines until the falling tiles form no new ones.</summary>
    IEnumerator<Wait> ProcessMatches()
    {
        while (FindLines() is { Count: > 0 } lines)
        {
            Sound.Play(Sounds.Combo(game.comboCount + 1));
            yield return Wait.For(Clear(lines));
            yield return grid.DropPieces();
            if (SpecialFor(lines.Count) is { } type) SpawnSpecialTile(type, grid.Cells.First(cell => cell.X == lines[0].X && grid.IsFree(cell)));
            yield return grid.Refill(_ => SpawnTile(RandomKind()));
        }
    }

    /// <summary>Returns all cells that are part of a line of at least three equal tiles.</summary>
    List<Cell> FindLines() => Lines.Among(grid.CellsFrom(Cell.Left), KindAt);

    SpecialType? SpecialFor(int tiles) => tiles switch
    {
        < 4 => null,
        4 => Random.Chance(0.5f) ? SpecialType.Row : SpecialType.Column,
        _ => SpecialType.Bomb,
    };

    IEnumerator<Wait> Activate(Cell target)
    {
        var special = (xxlSpecialTile)grid.RemovePiece(target)!;
        Sound.Play(Sounds.Explosion);
        ShakeScreen(12);
        special.Node.BringToFront();
        special.ScaleTo(1.5f, 0.2f).Then(special.ScaleTo(0, 0.2f)).Then(special.Node.Destroy);
        yield return Wait.Seconds(MatchTime);
        yield return Wait.For(Clear([.. grid.Cells.Where(cell => KindAt(cell) != null && special.Reaches(cell - target))]));
        yield return grid.DropPieces();
        yield return grid.Refill(_ => SpawnTile(RandomKind()));
        yield return Wait.For(ProcessMatches());
        game.ResetCombo();
    }

    IEnumerator<Wait> Clear(IReadOnlyList<Cell> cells)
    {
        var tiles = cells.Select(cell => grid.RemovePiece(cell)!).ToArray();
        foreach (var tile in tiles)
        {
            tile.ShowBurst();
            tile.ScaleTo(1.2f, MatchTime / 2).Then(tile.ScaleTo(0, MatchTime / 2)).Then(tile.Node.Destroy);
        }
        if (game.AddScore(tiles.Length) is > 0 and var points) tiles[tiles.Length / 2].ShowFloatingText($"+{points}");
        yield return Wait.Seconds(MatchTime);
    }
}
