namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>Moves all tiles to one side, and merges equal tiles that meet. After each move a new tile appears.</summary>
public sealed class TileBoard : Component
{
    /// <summary>Pause in seconds between two moves. Tiles that moved back and forth more quickly would flicker.</summary>
    const float RestSeconds = 0.5f;

    /// <summary>Shortest swipe that moves the tiles, in screen points.</summary>
    const float SwipeDistance = 70;

    /// <summary>Distance in screen points by which the whole board moves if no tile can move in the chosen direction.</summary>
    const float BumpDistance = 8;

    static readonly Cell[] Directions = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    /// <summary>Seconds that a tile takes to reach its new cell.</summary>
    public float animationDuration = 0.1f;

    /// <summary>All kinds of tiles, each with its animal and its number. Two equal tiles merge into the next kind.</summary>
    public TileState[] tileStates = [];

    public TtGameManager game;
    public Template tilePrefab;

    /// <summary>The cells in which the tiles lie.</summary>
    public Board<Tile> grid;

    /// <summary>Screen position at which the finger came down, or null if the swipe has already moved the tiles.</summary>
    Vector2? swipeStart;

    /// <summary>Direction that the child chose while the tiles were still moving, or null. The tiles move in that direction next.</summary>
    Cell? nextDirection;

    /// <summary>Whether the next move has to wait, because the tiles are moving or have only just stopped.</summary>
    public bool waiting { get; private set; }

    protected override void OnStart() => grid.MoveTime = animationDuration;

    public void ClearBoard()
    {
        StopCoroutines();
        waiting = false;
        nextDirection = null;
        foreach (var tile in grid.Pieces) tile.Node.Destroy(); // This also frees the cells.
    }

    public void CreateTile()
    {
        var tile = tilePrefab.Instantiate(Node).Get<Tile>()!;
        tile.SetState(tileStates[0]);
        grid.Put(tile, GetRandomEmptyCell());
        tile.Node.UniformScale = 0;
        tile.ScaleTo(1, 0.25f);
    }

    /// <summary>Returns the first free cell, starting from a random cell.</summary>
    Cell GetRandomEmptyCell()
    {
        var cells = grid.CellsFrom(Cell.Up).ToArray(); // row by row from the top
        var start = Random.Range(0, cells.Length);
        return cells[start..].Concat(cells[..start]).First(grid.IsFree);
    }

    // ---- Moves ----

    protected override void OnPointerPress() => swipeStart = Input.PointerPosition;

    protected override void OnPointerDrag()
    {
        if (swipeStart is not { } start) return;
        var offset = Input.PointerPosition - start;
        if (offset.Length() < SwipeDistance) return;
        swipeStart = null;
        var isHorizontal = MathF.Abs(offset.X) > MathF.Abs(offset.Y);
        HandleMove(isHorizontal ? new(MathF.Sign(offset.X), 0) : new(0, MathF.Sign(offset.Y)));
    }

    public void HandleMove(Cell direction)
    {
        if (!game.IsPlaying) return;
        if (waiting)
        {
            nextDirection = direction;
            return;
        }

        // Begins at the side to which the tiles move, so that the first tiles make room for the others.
        var hasChanged = false;
        foreach (var cell in grid.CellsFrom(direction))
        {
            if (grid.PieceAt(cell) is { } tile && TryMoveTile(tile, cell, direction)) hasChanged = true;
        }
        if (hasChanged)
        {
            Run(CompleteMove());
            return;
        }

        Sound.Play(Sounds.Knock);
        grid.MoveBy(new Vector2(direction.X, direction.Y) * BumpDistance, 0.1f).PingPong();
        Run(RestUntilNextMove());
    }

    /// <summary>Moves a tile as far as possible, or merges it with the tile that it meets. Returns false if it can't move.</summary>
    bool TryMoveTile(Tile tile, Cell from, Cell direction)
    {
        var lastFreeCell = grid.Farthest(from, direction); // the tile's own cell if the next one isn't free
        var nextCell = lastFreeCell + direction;
        if (grid.PieceAt(nextCell) is { } other && CanMerge(tile, other))
        {
            MergeTiles(tile, from, other, nextCell);
            return true;
        }

        if (lastFreeCell == from) return false;
        grid.Move(from, lastFreeCell);
        return true;
    }

    /// <summary>Returns whether a tile can merge with another one that it meets. A locked tile has already merged in this move.</summary>
    static bool CanMerge(Tile tile, Tile other) => tile.state == other.state && !other.locked;

    /// <summary>Moves a tile onto another one, which then shows the next animal.</summary>
    void MergeTiles(Tile tile, Cell from, Tile other, Cell to)
    {
        grid.RemovePiece(from);
        tile.Node.SendToBack();
        tile.MoveToLocal(grid.PositionOf(to), animationDuration).Then(tile.Node.Destroy);

        // Two tiles of the last kind merge into one of the same kind.
        var nextState = Math.Min(Array.IndexOf(tileStates, other.state) + 1, tileStates.Length - 1);
        other.locked = true;
        other.SetState(tileStates[nextState]);
        other.animal.PunchScale(1.4f);
        Sound.Play(Sounds.Combo(nextState));
        game.IncreaseScore(other);
    }

    /// <summary>Waits until the tiles have moved, and adds a new tile. Ends the game if no further move is possible.</summary>
    IEnumerator<Wait> CompleteMove()
    {
        waiting = true;
        yield return Wait.Seconds(animationDuration);
        foreach (var tile in grid.Pieces) tile.locked = false;
        CreateTile();
        if (CheckForGameOver()) game.GameOver();
        yield return Wait.For(RestUntilNextMove());
    }

    /// <summary>Keeps the tiles still for a moment. Then makes the move that the child has chosen meanwhile, if any.</summary>
    IEnumerator<Wait> RestUntilNextMove()
    {
        waiting = true;
        yield return Wait.Seconds(RestSeconds);
        waiting = false;
        if (nextDirection is not { } direction) yield break;
        nextDirection = null;
        HandleMove(direction);
    }

    /// <summary>Returns whether the board is full and no two neighbours can merge.</summary>
    bool CheckForGameOver() => !grid.Cells.Any(cell => grid.IsFree(cell) || CanMergeWithNeighbour(cell));

    bool CanMergeWithNeighbour(Cell cell)
    {
        var tile = grid.PieceAt(cell)!;
        var neighbours = Directions.Select(direction => grid.PieceAt(cell + direction)).OfType<Tile>();
        return neighbours.Any(neighbour => CanMerge(tile, neighbour));
    }
}
