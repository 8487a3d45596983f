namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>
/// The cells of the car park, and the cars on them. Each car covers two cells: its own, and the next one to the right or above.
/// </summary>
public sealed class Park(int width, int height)
{
    /// <summary>Offset from a cell to the next one in each <see cref="CarDirection"/>.</summary>
    static readonly Cell[] StepsForward = [Cell.Up, Cell.Right, Cell.Down, Cell.Left];

    readonly List<(Cell Cell, CarDirection Direction)> cars = [];

    public static bool IsVertical(CarDirection direction) => direction is CarDirection.Up or CarDirection.Down;

    public void Add(Cell cell, CarDirection direction) => cars.Add((cell, direction));

    /// <summary>
    /// Returns whether a car can be added: its cells are free, no car in its lane drives in the opposite direction, and all cars can still
    /// get out.
    /// </summary>
    public bool CanAdd(Cell cell, CarDirection direction)
    {
        var takenCells = TakenCells();
        var hasRoom = CellsOf(cell, direction).All(covered => IsInside(covered) && !takenCells.Contains(covered));
        if (!hasRoom || HasOppositeCarInLane(cell, direction)) return false;

        cars.Add((cell, direction));
        var canBeCleared = CanBeCleared();
        cars.RemoveAt(cars.Count - 1);
        return canBeCleared;
    }

    /// <summary>Returns whether all cars can leave one after another.</summary>
    public bool CanBeCleared()
    {
        var remainingCars = cars.ToList();
        var takenCells = TakenCells();
        while (remainingCars.Count > 0)
        {
            // Each car that leaves may clear the path of others, which then leave in the next round.
            var leavingCars = remainingCars.FindAll(HasFreePath);
            if (leavingCars.Count == 0) return false;
            foreach (var car in leavingCars) takenCells.ExceptWith(CellsOf(car.Cell, car.Direction));
            remainingCars.RemoveAll(leavingCars.Contains);
        }
        return true;

        bool HasFreePath((Cell Cell, CarDirection Direction) car)
        {
            var ownCells = CellsOf(car.Cell, car.Direction);
            var stepForward = StepsForward[(int)car.Direction];
            for (var cell = car.Cell; IsInside(cell); cell += stepForward)
            {
                var isBlocked = takenCells.Contains(cell) && !ownCells.Contains(cell);
                if (isBlocked) return false;
            }
            return true;
        }
    }

    /// <summary>Returns whether a car in the same lane drives in the opposite direction.</summary>
    bool HasOppositeCarInLane(Cell cell, CarDirection direction)
    {
        var oppositeDirection = (CarDirection)(((int)direction + 2) % 4);
        return cars.Exists(car => car.Direction == oppositeDirection && IsInSameLane(car.Cell));

        bool IsInSameLane(Cell other) => IsVertical(direction) ? other.X == cell.X : other.Y == cell.Y;
    }

    bool IsInside(Cell cell) => cell.X >= 0 && cell.X < width && cell.Y >= 0 && cell.Y < height;

    HashSet<Cell> TakenCells() => cars.SelectMany(car => CellsOf(car.Cell, car.Direction)).ToHashSet();

    static Cell[] CellsOf(Cell cell, CarDirection direction) => [cell, cell + (IsVertical(direction) ? Cell.Up : Cell.Right)];
}
