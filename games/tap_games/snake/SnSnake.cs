namespace Whale.TapGames.Snake;

/// <summary>
/// The snake. It moves from cell to cell while it is enabled, and follows the joystick, the arrow keys or a finger on the board. After a
/// short tap, it goes all the way to the tapped point.
/// </summary>
public sealed class SnSnake : Component
{
    const int FirstLength = 3;
    const int ShortestLength = 2;
    const float BoostSeconds = 5;

    /// <summary>Index of the first body part with which the head can collide.</summary>
    const int FirstHardPart = 4;

    /// <summary>Fraction of the joystick's reach below which it doesn't steer.</summary>
    const float deadZone = 0.3f;

    /// <summary>Maximum distance between two neighbouring cells, including diagonal neighbours.</summary>
    const float Aside = 1.5f;

    static readonly Cell[] Directions = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    readonly List<Node> segments = [];

    Cell direction, lastStep;
    float moveTimer, moveInterval;

    /// <summary>Point to which the finger leads the snake. Null when the snake has arrived.</summary>
    Vector2? goal;

    public Template head, body;
    public Joystick joystick;
    public SnObstacleManager obstacles;
    public int screenBoundaryX, screenBoundaryY;

    /// <summary>Cells of all parts of the snake, starting with its head.</summary>
    public List<Cell> Cells { get; } = [];

    public Node Head => segments[0];

    /// <summary>Raised after each step.</summary>
    public Signal Moved { get; } = new();

    bool isSpeedBoosted => IsScheduled(EndBoost);

    float StepSeconds => isSpeedBoosted ? moveInterval / 2 : moveInterval;

    /// <summary>Puts a snake with three parts in the middle of the board, facing right.</summary>
    public void ResetSnake(float interval)
    {
        CancelCalls();
        foreach (var segment in segments) segment.Destroy();
        segments.Clear();
        Cells.Clear();
        (moveInterval, moveTimer, direction, lastStep, goal, IsEnabled) = (interval, 0, Cell.Right, Cell.Right, null, true);
        for (var i = 0; i < FirstLength; i++) Add(new(-i, 0));
        RotateHead();
    }

    /// <summary>Returns whether the snake would cross this cell, or pass right next to it, if it kept moving straight ahead.</summary>
    public bool PassesBy(Cell cell) => lastStep.X != 0 ? Math.Abs(cell.Y - Cells[0].Y) <= 1 : Math.Abs(cell.X - Cells[0].X) <= 1;

    /// <summary>Returns whether the snake wants this fruit. This is false if the player has tapped somewhere else.</summary>
    public bool Wants(Node fruit) => goal is not { } position || Vector2.Distance(fruit.Position2D, position) < Aside;

    void Add(Cell cell)
    {
        Cells.Add(cell);
        segments.Add((segments.Count == 0 ? head : body).Instantiate(Node, new(cell.X, cell.Y, 0)));
    }

    protected override void OnUpdate()
    {
        Steer();
        moveTimer += Time.Delta;
        if (moveTimer < StepSeconds) return;
        moveTimer = 0;
        Move();
        Moved.Raise();
    }

    void Steer()
    {
        if (World.Pointer.IsHeldInWorld) goal = OnBoard(World.Pointer.ScreenToWorld(Input.PointerPosition));
        if (joystick.Direction.Length() >= deadZone)
        {
            goal = null;
            Turn(joystick.Direction);
        }
        if (goal is not { } position) return;
        TurnTo(position - Head.Position2D);
        // The snake counts as arrived when it is next to the tapped point, because a stone may block the point itself.
        if (!World.Pointer.IsHeldInWorld && Vector2.Distance(position, Head.Position2D) < Aside) goal = null;
    }

    Vector2 OnBoard(Vector2 position)
    {
        var (center, edge) = (Node.Position2D, new Vector2(screenBoundaryX, screenBoundaryY));
        return Vector2.Clamp(position, center - edge, center + edge);
    }

    /// <summary>Steers the snake towards the finger and around obstacles.</summary>
    void TurnTo(Vector2 offset)
    {
        if (offset.Length() < 0.7f) return;
        direction = Directions.Where(turned => turned + lastStep != default).OrderByDescending(turned => turned.X * offset.X + turned.Y * offset.Y)
            .FirstOrDefault(turned => LeadsOn(Wrap(Cells[0] + turned)), lastStep);
    }

    /// <summary>Returns whether the snake can enter a cell and also leave it again.</summary>
    bool LeadsOn(Cell cell) => IsFree(cell) && Directions.Any(direction => Wrap(cell + direction) is var next && next != Cells[0] && IsFree(next));

    bool IsFree(Cell cell) => !obstacles.HasObstacleAt(cell) && !Cells.Skip(FirstHardPart - 1).Contains(cell);

    void Turn(Vector2 offset)
    {
        var turned = MathF.Abs(offset.X) > MathF.Abs(offset.Y) ? new Cell(MathF.Sign(offset.X), 0) : new(0, MathF.Sign(offset.Y));
        if (turned + lastStep != default) direction = turned;
    }

    void Move()
    {
        lastStep = direction;
        for (var i = Cells.Count - 1; i > 0; i--) Cells[i] = Cells[i - 1];
        Cells[0] = Wrap(Cells[0] + direction);
        RotateHead();
        for (var i = 0; i < segments.Count; i++) Glide(segments[i], Cells[i]);
    }

    Cell Wrap(Cell cell) => new(
        Math.Abs(cell.X) > screenBoundaryX ? -Math.Sign(cell.X) * screenBoundaryX : cell.X,
        Math.Abs(cell.Y) > screenBoundaryY ? -Math.Sign(cell.Y) * screenBoundaryY : cell.Y);

    void Glide(Node segment, Cell cell)
    {
        var goal = new Vector2(cell.X, cell.Y);
        segment.StopTweens();
        if (Vector2.Distance(segment.LocalPosition2D, goal) < 3) segment.MoveToLocal(goal, StepSeconds).Ease(Ease.Linear);
        else segment.LocalPosition2D = goal;
    }

    void RotateHead() => Head.LocalAngle = MathF.Atan2(direction.Y, direction.X) * Angles.ToDegrees - 90;

    public bool CheckSelfCollision() => Cells.Skip(FirstHardPart).Contains(Cells[0]);

    public void ProcessFoodEffect(FoodType kind)
    {
        switch (kind)
        {
            case FoodType.Normal or FoodType.Golden:
                Add(Cells[^1]);
                ShowPace();
                Head.ShowFloatingText("+1");
                break;
            case FoodType.Speed:
                Head.ShowFloatingText("加速！", Theme.Blue);
                if (isSpeedBoosted) break;
                After(BoostSeconds, EndBoost);
                ShowPace();
                break;
            case FoodType.Short:
                Head.ShowFloatingText("变短了！", Theme.Green);
                ShortenSnake();
                break;
        }
        Head.PunchScale(1.3f);
    }

    void EndBoost() => ShowPace();

    void ShowPace()
    {
        foreach (var part in segments.Skip(1)) part.SetPicture(isSpeedBoosted ? Props.QuickBody : Props.Body);
    }

    void ShortenSnake()
    {
        if (segments.Count <= ShortestLength) return;
        segments[^1].ShowBurst(look: BurstLook.Bubbles);
        segments[^1].Destroy();
        segments.RemoveAt(segments.Count - 1);
        Cells.RemoveAt(Cells.Count - 1);
    }

    /// <summary>Stops the snake after a collision.</summary>
    public void Faint()
    {
        IsEnabled = false;
        Head.ShowBurst(look: BurstLook.Puff);
        foreach (var segment in segments) segment.Shake(0.15f, 0.6f);
        ShakeScreen();
    }
}
