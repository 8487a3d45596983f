using System.Diagnostics.CodeAnalysis;

namespace Whale.PlacementPuzzles.CarPark;

/// <summary>The cars of a level, each in its cell, and the slots above them, where cars become cannons.</summary>
public sealed class GridManager : Component
{
    const int MAX_SLOTS = 5;

    /// <summary>Horizontal position of the car park's middle. The buttons are to the right of the car park.</summary>
    public const float MiddleX = -2;

    /// <summary>Vertical position of the lower edge of the area with the cars.</summary>
    const float Bottom = -4.9f;

    /// <summary>Height of the area with the cars.</summary>
    const float GridHeight = 4.8f;

    const float SlotsY = 0.75f;
    const float SlotSize = 1.45f;

    /// <summary>Number of pairs of cars that the shuffle button tries to swap.</summary>
    const int SwapCount = 100;

    /// <summary>
    /// If the child is idle for this many seconds, the cars with a free path move a little as a hint, and the guide hand shows one of them.
    /// </summary>
    const float HintSeconds = 6;

    /// <summary>
    /// In the first level, the guide hand shows the next car after this many seconds without a touch. It always returns, because a child who
    /// waits for the hand would otherwise lose the castle.
    /// </summary>
    const float SecondsUntilHand = 1;

    /// <summary>Directions in which a car can leave. Each is the offset to the next cell.</summary>
    public static readonly Cell[] Directions = [Cell.Up, Cell.Down, Cell.Left, Cell.Right];

    public required Level level;
    public required GameControl game;

    /// <summary>The parked cars. A car is removed when it sets off for its slot.</summary>
    readonly Dictionary<Cell, Car> cars = [];

    readonly List<(Node Marker, Car? Car)> slots = [];

    /// <summary>Whether a car is moving. Taps are ignored during this time, so that a player can't just tap all cars quickly.</summary>
    public bool isCarMoving;

    public float CellSize => GridHeight / level.Height;
    bool CanAddSlot => slots.Count < MAX_SLOTS;

    /// <summary>Whether no car is parked any more. The child then wins, even if monsters are left.</summary>
    public bool AreAllCarsFinished => cars.Count == 0;

    /// <summary>Whether no car has left yet.</summary>
    public bool AreAllCarsParked => cars.Count == level.Width * level.Height;

    public IEnumerable<Car> Cars => cars.Values;

    IEnumerable<Car> CarsWithFreePath => Cars.Where(car => FirstInDirection(car.cell, car.direction) == null);
    bool HasFreeSlot => slots.Exists(slot => !slot.Car);

    protected override void OnStart()
    {
        GenerateGrid();
        for (var i = 0; i < game.m_InitialSlotCount; i++) AddSlot();
        DelayHint();
    }

    // ---- Generating the grid ----

    /// <summary>Fills the grid with cars. Each new car gets a free path to the edge, so that all cars can leave in reverse order.</summary>
    void GenerateGrid()
    {
        var allCells = from x in Enumerable.Range(0, level.Width)
                       from y in Enumerable.Range(0, level.Height)
                       select new Cell(x, y);
        var emptyCells = allCells.ToList();
        Random.Shuffle(emptyCells);
        var rocketCells = emptyCells.Take(level.Rockets).ToArray();
        while (emptyCells.Count > 0)
        {
            var candidates = from cell in emptyCells
                             where !CutsOffAnother(emptyCells, cell)
                             from side in FreeDirections(cell)
                             select (Cell: cell, Direction: side);
            // There is always a candidate. A cell can only cut off cells that lie behind it, on the same line to the edge. The last empty
            // cell of this line cuts off none.
            var (newCell, direction) = candidates.MaxBy(car => Appeal(car.Cell, car.Direction));
            emptyCells.Remove(newCell);
            AddCar(newCell, direction, isRocket: rocketCells.Contains(newCell));
        }

        // Returns a random number that is usually higher for cars with a long path.
        float Appeal(Cell cell, Cell direction) => CellsToEdge(cell, direction).Count() * Random.Range(0.5f, 1f);
    }

    void AddCar(Cell cell, Cell direction, bool isRocket)
    {
        var node = Node.AddChild("Car");
        node.Position2D = GetWorldPosition(cell);
        cars[cell] = node.Add(new Car { grid = this, isRocket = isRocket, cell = cell, direction = direction });
    }

    /// <summary>Returns whether a new car would cut off another empty cell from the edge of the grid.</summary>
    bool CutsOffAnother(List<Cell> emptyCells, Cell newCarCell)
    {
        return emptyCells.Exists(other => other != newCarCell && IsCutOff(other));

        // Returns whether the new car would block all paths that are still free.
        bool IsCutOff(Cell other) => FreeDirections(other).All(direction => CellsToEdge(other, direction).Contains(newCarCell));
    }

    // ---- Cells ----

    IEnumerable<Cell> FreeDirections(Cell cell) => Directions.Where(direction => FirstInDirection(cell, direction) == null);

    /// <summary>Returns the cell of the first car in a direction, or null if the path is free.</summary>
    public Cell? FirstInDirection(Cell from, Cell direction)
    {
        foreach (var cell in CellsToEdge(from, direction))
        {
            if (cars.ContainsKey(cell)) return cell;
        }
        return null;
    }

    IEnumerable<Cell> CellsToEdge(Cell from, Cell direction)
    {
        for (var cell = from + direction; IsInsideGrid(cell); cell += direction) yield return cell;
    }

    public bool IsInsideGrid(Cell cell) => cell.X >= 0 && cell.X < level.Width && cell.Y >= 0 && cell.Y < level.Height;

    /// <summary>
    /// Returns the position of a cell's middle. It is also the local position of a car there, because the cars' parent is at the origin.
    /// </summary>
    public Vector2 GetWorldPosition(Cell cell)
    {
        var columnsFromMiddle = cell.X - (level.Width - 1) / 2f;
        return new(MiddleX + columnsFromMiddle * CellSize, Bottom + (cell.Y + 0.5f) * CellSize);
    }

    public Car CarAt(Cell cell) => cars[cell];

    // ---- Hints ----

    protected override void OnUpdate()
    {
        if (!HasFreeSlot) return;
        game.allSlotsTakenMessage.Hide();
        if (isCarMoving) return;
        var isFirstLevel = game.levels.Current == 1;
        var freeCar = CarsWithFreePath.FirstOrDefault();
        if (freeCar) game.ShowGuideHand(freeCar, idleSeconds: isFirstLevel ? SecondsUntilHand : HintSeconds);
    }

    /// <summary>Restarts the time until the next hint.</summary>
    public void DelayHint(float seconds = HintSeconds)
    {
        Cancel(ShowHint);
        Every(HintSeconds, ShowHint, firstDelay: seconds);
    }

    void ShowHint()
    {
        if (!game.IsPlaying || !HasFreeSlot) return;
        foreach (var car in CarsWithFreePath) car.Stir();
    }

    public void ShowThatAllSlotsAreTaken()
    {
        game.allSlotsTakenMessage.ShowBriefly();
        game.addSlotButton.PunchScale();
        foreach (var (_, car) in slots) car!.Shake(0.1f); // No slot is empty now.
    }

    // ---- Slots ----

    /// <summary>Assigns the nearest free slot to a parked car. Returns false if all slots are taken.</summary>
    /// <param name="path">The corners of the car's path to the slot, around the other cars.</param>
    public bool TryAssignSlot(Car car, [NotNullWhen(true)] out List<Vector2>? path)
    {
        path = null;
        if (NearestFreeSlot(car) is not { } slot) return false;
        slots[slot] = slots[slot] with { Car = car };
        cars.Remove(car.cell);
        path = PathTo(slots[slot].Marker.Position2D, car);
        return true;
    }

    /// <summary>Assigns the nearest free slot to a cannon, which leaves its old slot. Returns false if all slots are taken.</summary>
    public bool TryChangeSlot(Car cannon, out Vector2 slotPosition)
    {
        slotPosition = default;
        if (NearestFreeSlot(cannon) is not { } newSlot) return false;
        var oldSlot = slots.FindIndex(slot => slot.Car == cannon);
        slots[oldSlot] = slots[oldSlot] with { Car = null };
        slots[newSlot] = slots[newSlot] with { Car = cannon };
        slotPosition = slots[newSlot].Marker.Position2D;
        return true;
    }

    /// <summary>Returns the index of the free slot nearest to a car, or null if all slots are taken.</summary>
    int? NearestFreeSlot(Car car)
    {
        var freeSlots = Enumerable.Range(0, slots.Count).Where(i => !slots[i].Car).ToList();
        if (freeSlots.Count == 0) return null;
        return freeSlots.MinBy(i => Vector2.Distance(slots[i].Marker.Position2D, car.Node.Position2D));
    }

    /// <summary>
    /// Returns the corners of a car's path: straight out of the grid, along its edge to the row of slots, and into the slot.
    /// </summary>
    List<Vector2> PathTo(Vector2 slotPosition, Car car)
    {
        var exit = car.cell;
        while (IsInsideGrid(exit)) exit += car.direction;
        var path = new List<Vector2> { GetWorldPosition(exit) };
        if (car.direction == Cell.Down)
        {
            // The car drives around the nearer corner of the grid.
            var isInLeftHalf = car.cell.X * 2 < level.Width;
            var corner = new Cell(isInLeftHalf ? -1 : level.Width, -1);
            path.Add(GetWorldPosition(corner));
        }
        path.Add(new(path[^1].X, slotPosition.Y));
        path.Add(slotPosition);
        return path;
    }

    public void AddSlot()
    {
        if (!CanAddSlot) return;
        var marker = Node.AddChild("Slot");
        marker.Add(new RoundedPanel { Size = new(SlotSize), Radius = 0.25f, Color = Theme.White.WithAlpha(0.55f), Order = -1 });
        slots.Add((marker, null));
        game.addSlotButton.Node.IsActive = CanAddSlot;
        CenterSlots();
        marker.PunchScale();
    }

    void CenterSlots()
    {
        for (var i = 0; i < slots.Count; i++)
        {
            var (marker, car) = slots[i];
            var slotsFromMiddle = i - (slots.Count - 1) / 2f;
            marker.Position2D = new(MiddleX + slotsFromMiddle * SlotSize * 1.4f, SlotsY);
            if (car) car.FollowSlot(marker.Position2D);
        }
    }

    // ---- Shuffling ----

    /// <summary>Swaps pairs of parked cars at random, as long as all cars can still get out. Does nothing while a car is driving.</summary>
    public void ReshuffleCars()
    {
        if (AreAllCarsFinished || isCarMoving) return;
        var cells = cars.Keys.ToList();
        for (var i = 0; i < SwapCount; i++)
        {
            var first = Random.Pick(cells);
            var second = Random.Pick(cells);
            Swap(first, second);
            if (!CanBeCleared()) Swap(first, second);
        }
        foreach (var (cell, car) in cars) car.UpdatePosition(cell);
    }

    void Swap(Cell first, Cell second) => (cars[first], cars[second]) = (cars[second], cars[first]);

    /// <summary>Returns whether all cars can leave one after another.</summary>
    bool CanBeCleared()
    {
        var takenCells = cars.Keys.ToHashSet();
        while (takenCells.Count > 0)
        {
            // Each car that leaves may clear the path of others, which then leave in the next round.
            var leavingCells = takenCells.Where(HasFreePath).ToList();
            if (leavingCells.Count == 0) return false;
            takenCells.ExceptWith(leavingCells);
        }
        return true;

        bool HasFreePath(Cell cell) => !CellsToEdge(cell, cars[cell].direction).Any(takenCells.Contains);
    }
}
