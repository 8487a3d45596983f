namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>
/// The cells of the car park, and the cars on them. Each car covers two cells: its own, and the next one to the right or above.
/// </summary>
public sealed class Park(int width, int height)
{
    static readonly Cell[] Directions = [Cell.Up, Cell.Right, Cell.Down, Cell.Left];

    readonly List<(Cell Cell, CarDirection Direction)> cars = [];

    public static bool IsUpright(CarDirection direction) => direction is CarDirection.Up or CarDirection.Down;

    public void Add(Cell cell, CarDirection direction) => cars.Add((cell, direction));

    /// <summary>
    /// Returns whether a car can be added: its cells are free, it faces no other car in its lane, and all cars can still get out.
    /// </summary>
    public bool CanAdd(Cell cell, CarDirection direction)
    {
        var taken = cars.SelectMany(car => CellsOf(car.Cell, car.Direction)).ToHashSet();
        if (CellsOf(cell, direction).Any(first => !Has(first) || taken.Contains(first)) || FacesAnother(cell, direction)) return false;
        cars.Add((cell, direction));
        var canBeCleared = CanBeCleared();
        cars.RemoveAt(cars.Count - 1);
        return canBeCleared;
    }

    /// <summary>Returns whether all cars can leave one after another.</summary>
    public bool CanBeCleared()
    {
        var remaining = cars.ToList();
        var taken = cars.SelectMany(car => CellsOf(car.Cell, car.Direction)).ToHashSet();
        while (remaining.RemoveAll(CanLeave) > 0) { }
        return remaining.Count == 0;

        bool CanLeave((Cell Cell, CarDirection Direction) car)
        {
            var (direction, own) = (Directions[(int)car.Direction], CellsOf(car.Cell, car.Direction));
            for (var cell = car.Cell; Has(cell); cell += direction)
                if (taken.Contains(cell) && !own.Contains(cell)) return false;
            taken.ExceptWith(own);
            return true;
        }
    }

    bool FacesAnother(Cell cell, CarDirection direction)
    {
        var opposite = (CarDirection)(((int)direction + 2) % 4);
        return cars.Exists(car => car.Direction == opposite && (IsUpright(direction) ? car.Cell.X == cell.X : car.Cell.Y == cell.Y));
    }

    bool Has(Cell cell) => cell.X >= 0 && cell.X < width && cell.Y >= 0 && cell.Y < height;

    static Cell[] CellsOf(Cell cell, CarDirection direction) => [cell, cell + (IsUpright(direction) ? Cell.Up : Cell.Right)];
}
