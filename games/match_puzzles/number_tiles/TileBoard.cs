namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>Moves all tiles to one side, and merges equal tiles that meet. After each move a new tile appears.</summary>
public sealed class TileBoard : Component
{
    const float AnimationDuration = 0.1f;

    /// <summary>Pause in seconds between two moves. Tiles that moved back and forth more quickly would flicker.</summary>
    const float Rest = 0.5f;

    /// <summary>Shortest swipe that moves the tiles, in screen points.</summary>
    const float SwipeDistance = 70;

    /// <summary>Distance in screen points by which the whole board shakes if no tile can move in the chosen direction.</summary>
    const float Bump = 8;

    static readonly Cell[] Directions = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public TtGameManager game;
    public Template tilePrefab;
    public Board<Tile> grid;
    public TileState[] tileStates = [];

    Vector2? swipeStart;

    /// <summary>Direction that the child chose while the tiles were still moving, or null. The tiles move in that direction next.</summary>
    Cell? next;

    /// <summary>Whether the next move has to wait, because the tiles are moving or have only just stopped.</summary>
    public bool waiting { get; private set; }

    protected override void OnStart() => grid.MoveTime = AnimationDuration;

    public void ClearBoard()
    {
        StopCoroutines();
        (waiting, next) = (false, null);
        foreach (var tile in grid.Pieces) tile.Node.Destroy();
    }

    public void CreateTile()
    {
        var tile = tilePrefab.Instantiate(Node).Get<Tile>()!;
        tile.SetState(tileStates[0]);
        grid.Put(tile, GetRandomEmptyCell());
        tile.Node.UniformScale = 0;
        tile.ScaleTo(1, 0.25f);
    }

    /// <summary>Returns the first free cell, starting from a random cell. Not all free cells are equally likely.</summary>
    Cell GetRandomEmptyCell()
    {
        var cells = grid.CellsFrom(Cell.Up).ToArray();
        var start = Random.Range(0, cells.Length);
        return cells[start..].Concat(cells[..start]).First(grid.IsFree);
    }

    // ---- Moves ----

    protected override void OnPointerPress() => swipeStart = Input.PointerPosition;

    protected override void OnPointerDrag()
    {
        if (swipeStart is not { } start || Vector2.Distance(start, Input.PointerPosition) < SwipeDistance) return;
        var offset = Input.PointerPosition - start;
        swipeStart = null;
        HandleMove(MathF.Abs(offset.X) > MathF.Abs(offset.Y) ? new(MathF.Sign(offset.X), 0) : new(0, MathF.Sign(offset.Y)));
    }

    public void HandleMove(Cell direction)
    {
        if (!game.IsPlaying) return;
        if (waiting)
        {
            next = direction;
            return;
        }
        var hasChanged = false;
        foreach (var cell in grid.CellsFrom(direction))
            if (grid.PieceAt(cell) is { } tile) hasChanged |= MoveTile(tile, cell, direction);
        if (hasChanged) Run(WaitForChanges());
        else
        {
            Sound.Play(Sounds.Knock);
            grid.MoveBy(new Vector2(direction.X, direction.Y) * Bump, 0.1f).PingPong();
            Run(LieStill());
        }
    }

    bool MoveTile(Tile tile, Cell from, Cell direction)
    {
        var end = grid.Farthest(from, direction);
        if (grid.PieceAt(end + direction) is { } other && CanMerge(tile, other)) MergeTiles(tile, from, other, end + direction);
        else if (end != from) grid.Move(from, end);
        else return false;
        return true;
    }

    static bool CanMerge(Tile tile, Tile other) => tile.state == other.state && !other.locked;

    void MergeTiles(Tile tile, Cell from, Tile other, Cell to)
    {
        grid.RemovePiece(from);
        tile.Node.SendToBack();
        tile.MoveToLocal(grid.PositionOf(to), AnimationDuration).Then(tile.Node.Destroy);
        other.locked = true;
        other.SetState(tileStates[Math.Min(Array.IndexOf(tileStates, other.state) + 1, tileStates.Length - 1)]);
        other.animal.PunchScale(1.4f);
        Sound.Play(Sounds.Combo(Array.IndexOf(tileStates, other.state)));
        game.IncreaseScore(other);
    }

    IEnumerator<Wait> WaitForChanges()
    {
        waiting = true;
        yield return Wait.Seconds(AnimationDuration);
        foreach (var tile in grid.Pieces) tile.locked = false;
        CreateTile();
        if (CheckForGameOver()) game.GameOver();
        yield return Wait.For(LieStill());
    }

    IEnumerator<Wait> LieStill()
    {
        waiting = true;
        yield return Wait.Seconds(Rest);
        waiting = false;
        if (next is not { } wanted) yield break;
        next = null;
        HandleMove(wanted);
    }

    bool CheckForGameOver() => grid.Cells.All(cell => grid.PieceAt(cell) is { } tile
        && !Directions.Any(direction => grid.PieceAt(cell + direction) is { } other && CanMerge(tile, other)));
}
