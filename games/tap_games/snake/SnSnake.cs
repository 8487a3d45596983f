namespace Whale.TapGames.Snake;

/// <summary>
/// The snake. It moves from cell to cell while it is enabled, and follows the joystick, the arrow keys or a finger on the board. After a
/// short tap, it goes all the way to the tapped point. It avoids stones by itself, unless the joystick steers it into one.
/// </summary>
public sealed class SnSnake : Component
{
    /// <summary>Number of parts at the start of a level, including the head.</summary>
    const int StartLength = 3;

    /// <summary>Number of parts that always remain, including the head.</summary>
    const int MinLength = 2;

    /// <summary>Seconds for which a blue apple makes the snake faster.</summary>
    const float BoostSeconds = 5;

    /// <summary>Index of the first body part with which the head can collide.</summary>
    const int FirstHardPart = 4;

    /// <summary>Distance to the finger below which the snake moves straight on.</summary>
    const float MinSteeringDistance = 0.7f;

    /// <summary>Maximum distance between two neighbouring cells, including diagonal neighbours.</summary>
    const float NeighbourDistance = 1.5f;

    static readonly Cell[] Directions = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    /// <summary>Seconds per step in the first level.</summary>
    public float moveInterval = 0.25f;

    /// <summary>Fraction of the joystick's reach below which it doesn't steer.</summary>
    public float deadZone = 0.3f;

    /// <summary>Number of cells from the middle of the board to its left and right edge.</summary>
    public int screenBoundaryX;

    /// <summary>Number of cells from the middle of the board to its upper and lower edge.</summary>
    public int screenBoundaryY;

    public Template head, body;
    public Joystick joystick;
    public SnObstacleManager obstacles;

    /// <summary>Nodes of all parts of the snake, starting with its head.</summary>
    readonly List<Node> segments = [];

    /// <summary>Direction of the next step.</summary>
    Cell direction;

    /// <summary>Direction of the last step. The snake can't turn back from it.</summary>
    Cell lastStep;

    /// <summary>Seconds since the last step. Negative while the snake waits at the start of a level.</summary>
    float moveTimer;

    /// <summary>Seconds per step in this level, unless the snake is faster for a while.</summary>
    float usualStepSeconds;

    /// <summary>Point to which the finger leads the snake. Null when the snake has arrived.</summary>
    Vector2? destination;

    /// <summary>Cells of all parts of the snake, starting with its head.</summary>
    public List<Cell> Cells { get; } = [];

    public Node Head => segments[0];

    /// <summary>Raised after each step.</summary>
    public Signal Moved { get; } = new();

    /// <summary>Whether the snake is faster for a while. <see cref="EndBoost"/> is scheduled for the end of this time.</summary>
    bool isSpeedBoosted => IsScheduled(EndBoost);

    float StepSeconds => isSpeedBoosted ? usualStepSeconds / 2 : usualStepSeconds;

    /// <summary>Puts a snake with three parts in the middle of the board, facing right.</summary>
    /// <param name="interval">Seconds per step.</param>
    /// <param name="pause">Seconds for which the snake waits before its first step.</param>
    public void ResetSnake(float interval, float pause = 0)
    {
        CancelCalls();
        foreach (var segment in segments) segment.Destroy();
        segments.Clear();
        Cells.Clear();

        usualStepSeconds = interval;
        moveTimer = -pause;
        direction = Cell.Right;
        lastStep = Cell.Right;
        destination = null;
        IsEnabled = true;
        for (var i = 0; i < StartLength; i++) AddPart(new(-i, 0));
        RotateHead();
    }

    void AddPart(Cell cell)
    {
        var template = segments.Count == 0 ? head : body;
        Cells.Add(cell);
        segments.Add(template.Instantiate(Node, new(cell.X, cell.Y, 0)));
    }

    protected override void OnUpdate() => Steer();

    /// <summary>
    /// Takes the next step when it is due. By then, the parts have already moved in this frame. If the step came before that, the snake
    /// would stand still for this frame.
    /// </summary>
    protected override void OnLateUpdate()
    {
        moveTimer += Time.Delta;
        // On most displays, no frame begins exactly when a step is due. So the snake takes it in the nearest frame, and the next step makes
        // up for the difference.
        if (moveTimer < StepSeconds - Time.Delta / 2) return;
        moveTimer -= StepSeconds;
        Move();
        Moved.Raise();
    }

    // ---- Steering ----

    void Steer()
    {
        var isFingerDown = World.Pointer.IsHeldInWorld;
        if (isFingerDown) destination = OnBoard(World.Pointer.PositionInWorld);
        if (joystick.Direction.Length() >= deadZone)
        {
            destination = null;
            Turn(joystick.Direction);
            return;
        }

        // A snake that has arrived moves straight on.
        var pointAhead = Head.Position2D + new Vector2(direction.X, direction.Y);
        var point = destination ?? pointAhead;
        SteerTowards(point);
        // The snake counts as arrived when it is next to the tapped point, because a stone may block the point itself.
        var hasArrived = Vector2.Distance(point, Head.Position2D) < NeighbourDistance;
        if (hasArrived && !isFingerDown) destination = null;
    }

    /// <summary>Returns the point on the board that is closest to this position.</summary>
    Vector2 OnBoard(Vector2 position)
    {
        var center = Node.Position2D;
        var halfSize = new Vector2(screenBoundaryX, screenBoundaryY);
        return Vector2.Clamp(position, center - halfSize, center + halfSize);
    }

    /// <summary>Turns the snake in the direction of the joystick, even if there is an obstacle.</summary>
    void Turn(Vector2 joystickDirection)
    {
        var isHorizontal = MathF.Abs(joystickDirection.X) > MathF.Abs(joystickDirection.Y);
        var turn = isHorizontal
            ? new Cell(MathF.Sign(joystickDirection.X), 0)
            : new Cell(0, MathF.Sign(joystickDirection.Y));
        if (!IsReversal(turn)) direction = turn;
    }

    /// <summary>Steers the snake towards a point and around obstacles.</summary>
    void SteerTowards(Vector2 point)
    {
        var offset = point - Head.Position2D;
        // A snake that has reached the finger moves straight on, but still around obstacles.
        if (offset.Length() < MinSteeringDistance) offset = new(direction.X, direction.Y);
        var possibleTurns = Directions.Where(turn => !IsReversal(turn));
        var bestTurnsFirst = possibleTurns.OrderByDescending(turn => turn.X * offset.X + turn.Y * offset.Y);
        // If all turns are blocked, the snake moves straight on.
        direction = bestTurnsFirst.FirstOrDefault(turn => IsPassable(Wrap(Cells[0] + turn)), defaultValue: lastStep);
    }

    /// <summary>Returns whether the snake would turn back. Two opposite directions add up to (0, 0).</summary>
    bool IsReversal(Cell turn) => turn + lastStep == default;

    /// <summary>Returns whether the snake can enter a cell and also leave it again.</summary>
    bool IsPassable(Cell cell)
    {
        if (!IsFree(cell)) return false;
        foreach (var side in Directions)
        {
            var neighbour = Wrap(cell + side);
            if (neighbour != Cells[0] && IsFree(neighbour)) return true;
        }
        return false;
    }

    /// <summary>Returns whether the head could move to this cell without a collision.</summary>
    bool IsFree(Cell cell)
    {
        if (obstacles.HasObstacleAt(cell)) return false;
        // With the next step, each part moves to the cell of the part before it. So the hard parts then begin one cell earlier.
        var hardCellsAfterStep = Cells.Skip(FirstHardPart - 1);
        return !hardCellsAfterStep.Contains(cell);
    }

    /// <summary>Returns whether the snake would cross this cell, or pass right next to it, if it kept moving straight ahead.</summary>
    public bool PassesBy(Cell cell)
    {
        var isMovingSideways = lastStep.X != 0;
        var distance = isMovingSideways ? Math.Abs(cell.Y - Cells[0].Y) : Math.Abs(cell.X - Cells[0].X);
        return distance <= 1;
    }

    /// <summary>Returns whether the player's finger leads the snake somewhere else than to this fruit.</summary>
    public bool IsLedAwayFrom(Node fruit) => destination is { } point && Vector2.Distance(fruit.Position2D, point) >= NeighbourDistance;

    // ---- Moving ----

    void Move()
    {
        lastStep = direction;
        for (var i = Cells.Count - 1; i > 0; i--) Cells[i] = Cells[i - 1];
        Cells[0] = Wrap(Cells[0] + direction);
        RotateHead();
        for (var i = 0; i < segments.Count; i++) Glide(segments[i], Cells[i]);
    }

    public bool IsOnBoard(Cell cell) => Math.Abs(cell.X) <= screenBoundaryX && Math.Abs(cell.Y) <= screenBoundaryY;

    /// <summary>Moves a cell beyond the edge of the board to the opposite edge.</summary>
    Cell Wrap(Cell cell)
    {
        return new(WrapAxis(cell.X, screenBoundaryX), WrapAxis(cell.Y, screenBoundaryY));

        static int WrapAxis(int coordinate, int boundary)
        {
            var isOutside = Math.Abs(coordinate) > boundary;
            return isOutside ? -Math.Sign(coordinate) * boundary : coordinate;
        }
    }

    void Glide(Node segment, Cell cell)
    {
        var position = new Vector2(cell.X, cell.Y);
        segment.StopTweens();
        // Usually, the distance is a single cell, or up to two if the last step isn't finished yet.
        var isAtOppositeEdge = Vector2.Distance(segment.LocalPosition2D, position) >= 3;
        // The next step can come up to half a frame late. Until then, the part keeps moving.
        var glideSeconds = StepSeconds + Time.Delta / 2;
        if (isAtOppositeEdge) segment.LocalPosition2D = position;
        else segment.MoveToLocal(position, glideSeconds).Ease(Ease.Linear);
    }

    /// <summary>Rotates the picture of the head, which faces up at 0 degrees.</summary>
    void RotateHead() => Head.LocalAngle = MathF.Atan2(direction.Y, direction.X) * Angles.ToDegrees - 90;

    public bool CheckSelfCollision() => Cells.Skip(FirstHardPart).Contains(Cells[0]);

    /// <summary>Stops the snake after a collision.</summary>
    public void Faint()
    {
        IsEnabled = false;
        Head.ShowBurst(look: BurstLook.Puff);
        foreach (var segment in segments) segment.Shake(0.15f, 0.6f);
        ShakeScreen();
    }

    // ---- Eating ----

    public void ProcessFoodEffect(FoodType type)
    {
        switch (type)
        {
            case FoodType.Normal or FoodType.Golden:
                // The new part shares the cell of the last one until the next step.
                AddPart(Cells[^1]);
                ShowSpeed(); // also on the new part
                Head.ShowFloatingText("+1");
                break;
            case FoodType.Speed:
                Head.ShowFloatingText("加速！", Theme.Blue);
                if (isSpeedBoosted) break;
                After(BoostSeconds, EndBoost);
                ShowSpeed();
                break;
            case FoodType.Short:
                Head.ShowFloatingText("变短了！", Theme.Green);
                ShortenSnake();
                break;
        }
        Head.PunchScale(1.3f);
    }

    /// <summary>
    /// Shows the end of the boost. When this method runs, it is no longer scheduled, so <see cref="isSpeedBoosted"/> is already false.
    /// </summary>
    void EndBoost() => ShowSpeed();

    /// <summary>Shows by the colour of the body whether the snake is faster for a while.</summary>
    void ShowSpeed()
    {
        var look = isSpeedBoosted ? Props.QuickBody : Props.Body;
        foreach (var part in segments.Skip(1)) part.SetPicture(look);
    }

    void ShortenSnake()
    {
        if (segments.Count <= MinLength) return;
        segments[^1].ShowBurst(look: BurstLook.Bubbles);
        segments[^1].Destroy();
        segments.RemoveAt(segments.Count - 1);
        Cells.RemoveAt(Cells.Count - 1);
    }
}
