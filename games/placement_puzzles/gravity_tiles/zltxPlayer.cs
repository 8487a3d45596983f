namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The character. It walks step by step and can't jump. Without a block below it, it falls.</summary>
public sealed class zltxPlayer : Component
{
    /// <summary>Cells per second.</summary>
    const float WalkSpeed = 6;

    /// <summary>Cells per second.</summary>
    const float FallSpeed = 8;

    /// <summary>After leaving the board, the character falls this many more cells while it fades out.</summary>
    const int CellsBelowBoard = 7;

    public required zltxGameManager manager;
    public required Level level;

    /// <summary>The cell where the character is. During a step or a fall, it is the cell where the movement ends.</summary>
    public Cell cell { get; private set; }

    /// <summary>Direction in which the character falls.</summary>
    public Cell gravity { get; private set; }

    /// <summary>Whether the character is walking or falling, or has reached the flag. Buttons are ignored during this time.</summary>
    public bool isBusy { get; private set; }

    /// <summary>Lets the character breathe, so that it looks alive while the child thinks.</summary>
    protected override void OnStart() => Node.FindChild("Look")!.ScaleTo(new Vector3(1.06f, 0.94f, 1), 0.8f).PingPong().Repeat();

    public void ReturnToStart()
    {
        cell = level.Start!.Value;
        gravity = Cell.Down;
        isBusy = false;
        Node.LocalPosition2D = PositionOf(cell);
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
        Run(Fall());
    }

    public void Do(Move move)
    {
        if (isBusy) return;
        var isStep = move is Move.WalkLeft or Move.WalkRight;
        if (isStep) Run(Walk(Level.Sideways(gravity, isLeft: move == Move.WalkLeft)));
        else Run(Turn(Level.GravityAfter(move, gravity)));
    }

    IEnumerator<Wait> Walk(Cell direction)
    {
        if (!level.CanEnter(cell + direction))
        {
            Knock(direction);
            yield break;
        }

        isBusy = true;
        Sound.Play(Sounds.Footstep);
        cell += direction;
        yield return Node.MoveToLocal(PositionOf(cell), 1 / WalkSpeed).Ease(Ease.Linear);
        if (level[cell] == TileType.EndFlag) manager.OnPlayerWin();
        else yield return Run(Fall());
    }

    /// <summary>Moves the character against an obstacle and back.</summary>
    void Knock(Cell direction)
    {
        Sound.Play(Sounds.Knock);
        var offset = new Vector2(direction.X, direction.Y) * 0.12f;
        var touchPosition = PositionOf(cell) + offset;
        Node.MoveToLocal(touchPosition, 0.07f).ThenStart(Node.MoveToLocal(PositionOf(cell), 0.07f));
    }

    IEnumerator<Wait> Turn(Cell newGravity)
    {
        isBusy = true;
        gravity = newGravity;
        Sound.Play(Sounds.Whoosh);
        yield return manager.ShowGravity(gravity);
        yield return Run(Fall());
    }

    /// <summary>
    /// Lets the character fall until it lands or dies. If it stands on a block, it is ready for the next move at once.
    /// </summary>
    IEnumerator<Wait> Fall()
    {
        var end = level.Fall(cell, gravity);
        isBusy = end != cell;
        if (!isBusy) yield break;

        if (!Level.IsOnBoard(end))
        {
            Node.FadeTo(0, CellsBelowBoard / FallSpeed);
            for (var i = 0; i < CellsBelowBoard; i++) end += gravity;
        }
        var distance = Vector2.Distance(PositionOf(cell), PositionOf(end));
        cell = end;
        var isLongFall = distance > 1;
        yield return Node.MoveToLocal(PositionOf(cell), distance / FallSpeed).Ease(isLongFall ? Ease.In : Ease.Linear);

        if (level.IsDeadly(cell)) manager.OnPlayerDeath();
        else Land();
    }

    void Land()
    {
        Sound.Play(Sounds.Land);
        Node.ScaleTo(new Vector3(1.15f, 0.8f, 1), 0.07f).PingPong();
        if (level[cell] == TileType.EndFlag) manager.OnPlayerWin();
        else isBusy = false;
    }

    static Vector2 PositionOf(Cell cell) => new(cell.X, cell.Y);
}
