namespace Whale.PlacementPuzzles.CarPark;

/// <summary>The cars of a level, each in its cell, and the slots above them, where cars become cannons.</summary>
public sealed class GridManager : Component
{
    const int InitialSlots = 3, MAX_SLOTS = 5;

    /// <summary>Lower edge of the area with the cars, and its height.</summary>
    const float Bottom = -4.9f, Room = 4.8f;

    /// <summary>Vertical position of the row of slots, and size of a slot.</summary>
    const float SlotRow = 0.75f, SlotSize = 1.45f;

    /// <summary>Horizontal position of the car park's middle. The buttons are to the right of the car park.</summary>
    public const float Middle = -2;

    const int Swaps = 100;

    /// <summary>If the child is idle for this many seconds, the cars with a free path move a little as a hint.</summary>
    const float HintTime = 6;

    static readonly Cell[] Directions = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public required Level level;
    public required GameControl game;

    readonly Dictionary<Cell, Car> cars = [];
    readonly List<(Node Marker, Car? Car)> slots = [];

    /// <summary>Whether a car is moving. Taps are ignored during this time, so that a player can't just tap all cars quickly.</summary>
    public bool isCarMoving;

    public float CellSize => Room / level.Height;
    public bool CanAddSlot => slots.Count < MAX_SLOTS;
    public bool AreAllCarsFinished => cars.Count == 0;
    public bool IsFull => cars.Count == level.Width * level.Height;
    public IEnumerable<Car> Cars => cars.Values;

    IEnumerable<Car> FreeCars => Cars.Where(car => FirstInDirection(car.cell, car.direction) == null);
    bool HasFreeSlot => slots.Exists(slot => !slot.Car);

    protected override void OnStart()
    {
        GenerateGrid();
        for (var i = 0; i < InitialSlots; i++) AddSlot();
        DelayHint();
    }

    protected override void OnUpdate()
    {
        if (!HasFreeSlot) return;
        game.emptySlotsMessage.Hide();
        if (!isCarMoving) game.ShowGuideHand(FreeCars.FirstOrDefault());
    }

    public void DelayHint(float seconds = HintTime)
    {
        Cancel(ShowWhoCanLeave);
        Every(HintTime, ShowWhoCanLeave, first: seconds);
    }

    void ShowWhoCanLeave()
    {
        if (!game.IsPlaying || !HasFreeSlot) return;
        foreach (var car in FreeCars) car.Stir();
    }

    public void ShowThatAllSlotsAreTaken()
    {
        game.emptySlotsMessage.ShowBriefly();
        game.addSlotButton.PunchScale();
        foreach (var (_, car) in slots) car!.Shake(0.1f);
    }

    /// <summary>Fills the grid with cars. Each new car gets a free path to the edge, so that all cars can leave in reverse order.</summary>
    void GenerateGrid()
    {
        var remaining = (from x in Enumerable.Range(0, level.Width) from y in Enumerable.Range(0, level.Height) select new Cell(x, y)).ToList();
        Random.Shuffle(remaining);
        var rockets = remaining[..level.Rockets];
        while (remaining.Count > 0)
        {
            var (cell, direction) = remaining.Where(cell => !LocksIn(remaining, cell)).SelectMany(FreeDirections, (cell, direction) => (cell, direction))
                .MaxBy(car => CellsToEdge(car.cell, car.direction).Count() * Random.Range(0.5f, 1f));
            remaining.Remove(cell);
            var node = Node.AddChild("Car");
            node.Position2D = GetWorldPosition(cell);
            cars[cell] = node.Add(new Car { grid = this, isRocket = rockets.Contains(cell), cell = cell, direction = direction });
        }
    }

    /// <summary>Returns whether a car in this cell would cut off another empty cell from the edge of the grid.</summary>
    bool LocksIn(List<Cell> remaining, Cell cell) => remaining.Exists(other => other != cell && FreeDirections(other).All(direction => CellsToEdge(other, direction).Contains(cell)));

    IEnumerable<Cell> FreeDirections(Cell cell) => Directions.Where(direction => FirstInDirection(cell, direction) == null);

    public bool IsInsideGrid(Cell cell) => cell.X >= 0 && cell.X < level.Width && cell.Y >= 0 && cell.Y < level.Height;

    public Vector2 GetWorldPosition(Cell cell) => new(Middle + (cell.X - (level.Width - 1) / 2f) * CellSize, Bottom + (cell.Y + 0.5f) * CellSize);

    /// <summary>Returns the cell of the first car in a direction, or null if the path is free.</summary>
    public Cell? FirstInDirection(Cell from, Cell direction) => CellsToEdge(from, direction).Where(cars.ContainsKey).Select(cell => (Cell?)cell).FirstOrDefault();

    IEnumerable<Cell> CellsToEdge(Cell from, Cell direction)
    {
        for (var cell = from + direction; IsInsideGrid(cell); cell += direction) yield return cell;
    }

    public Car CarAt(Cell cell) => cars[cell];

    /// <summary>
    /// Assigns the nearest free slot to a car, and returns the path to it around the other cars. Returns null if all slots are taken.
    /// </summary>
    public List<Vector2>? Leave(Car car)
    {
        var free = Enumerable.Range(0, slots.Count).Where(i => !slots[i].Car).ToList();
        if (free.Count == 0) return null;
        var slot = free.MinBy(i => Vector2.Distance(slots[i].Marker.Position2D, car.Node.Position2D));
        slots[slot] = slots[slot] with { Car = car };
        cars.Remove(car.cell);

        var edge = car.cell;
        while (IsInsideGrid(edge)) edge += car.direction;
        var path = new List<Vector2> { GetWorldPosition(edge) };
        if (car.direction == Cell.Down) path.Add(GetWorldPosition(new(car.cell.X * 2 < level.Width ? -1 : level.Width, -1)));
        var goal = slots[slot].Marker.Position2D;
        path.Add(new(path[^1].X, goal.Y));
        path.Add(goal);
        return path;
    }

    /// <summary>Swaps pairs of parked cars at random, as long as all cars can still get out.</summary>
    public void ReshuffleCars()
    {
        if (AreAllCarsFinished) return;
        var cells = cars.Keys.ToList();
        for (var i = 0; i < Swaps; i++)
        {
            var (a, b) = (Random.Pick(cells), Random.Pick(cells));
            Swap(a, b);
            if (!CanBeCleared()) Swap(a, b);
        }
        foreach (var (cell, car) in cars) car.UpdatePosition(cell);
    }

    void Swap(Cell a, Cell b) => (cars[a], cars[b]) = (cars[b], cars[a]);

    bool CanBeCleared()
    {
        var taken = cars.Keys.ToHashSet();
        while (taken.RemoveWhere(cell => !CellsToEdge(cell, cars[cell].direction).Any(taken.Contains)) > 0) { }
        return taken.Count == 0;
    }

    public void AddSlot()
    {
        if (!CanAddSlot) return;
        var marker = Node.AddChild("Slot");
        marker.Add(new RoundedPanel { Size = new(SlotSize), Radius = 0.25f, Color = Theme.White.WithAlpha(0.55f), Order = -1 });
        slots.Add((marker, null));
        for (var i = 0; i < slots.Count; i++)
        {
            var (slot, car) = slots[i];
            slot.Position2D = new(Middle + (i - (slots.Count - 1) / 2f) * SlotSize * 1.4f, SlotRow);
            if (car) car.MoveSlot(slot.Position2D);
        }
        marker.PunchScale();
    }
}
