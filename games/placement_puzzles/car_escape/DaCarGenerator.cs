namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Fills the car park from the middle outwards, in such a way that all cars can get out.</summary>
public sealed class DaCarGenerator : Component
{
    const float gridCellSize = 0.5f;

    static readonly CarDirection[] Directions = Enum.GetValues<CarDirection>();

    // Size of the car park, in units. A car is 1 unit long and half a unit wide. The view shows at most 12 x 6.8 units.
    public float gameAreaWidth = 8;
    public float gameAreaHeight = 6;

    /// <summary>Speed of the cars, in units per second.</summary>
    public float moveSpeed = 5;

    public DaGameManager game;

    /// <summary>Length of a path that leads out of the car park from anywhere inside, in units.</summary>
    public float PathLength => MathF.Max(gameAreaWidth, gameAreaHeight);

    // Size of the car park, in cells.
    int gridWidth => (int)(gameAreaWidth / gridCellSize);
    int gridHeight => (int)(gameAreaHeight / gridCellSize);

    /// <summary>Bottom left corner of the car park.</summary>
    Vector2 gridStartPosition => new Vector2(gridWidth, gridHeight) * -gridCellSize / 2;

    /// <summary>Creates up to <paramref name="carCount"/> cars, and returns how many of them fitted into the car park.</summary>
    public int GenerateCars(int carCount)
    {
        ClearPreviousCars();
        var carPark = new Park(gridWidth, gridHeight);
        var placedCount = 0;
        foreach (var cell in CellsFromMiddle())
        {
            if (placedCount == carCount) break;
            var possibleDirections = Directions.Where(direction => carPark.CanAdd(cell, direction)).ToArray();
            if (possibleDirections.Length == 0) continue;

            var direction = Random.Pick(possibleDirections);
            carPark.Add(cell, direction);
            placedCount++;
            var position = CenterOf(cell, direction);
            var car = Node.AddChild($"Car_{placedCount}").At(position.X, position.Y);
            car.Add(new DaCarController { game = game }).SetDirection(direction);
        }
        return placedCount;
    }

    public void ClearPreviousCars()
    {
        foreach (var car in Node.Children) car.Destroy();
    }

    /// <summary>
    /// Returns the place where a car has stopped. Returns null if the place belongs to another car, or if some cars could then never leave.
    /// </summary>
    public Vector2? FindParkingPosition(DaCarController car)
    {
        var carPark = new Park(gridWidth, gridHeight);
        foreach (var other in game.Cars.Where(other => other != car))
        {
            carPark.Add(CellAt(other.ParkingPosition, other.currentDirection), other.currentDirection);
        }

        var cell = CellAt(car.Node.LocalPosition2D, car.currentDirection);
        return carPark.CanAdd(cell, car.currentDirection) ? CenterOf(cell, car.currentDirection) : null;
    }

    /// <summary>
    /// Returns the cells for the cars, from the middle outwards. Horizontal distances count less, because the car park is wider than tall.
    /// </summary>
    IEnumerable<Cell> CellsFromMiddle()
    {
        return from x in Enumerable.Range(0, gridWidth)
               from y in Enumerable.Range(0, gridHeight)
               let cell = new Cell(x, y)
               orderby DistanceFromMiddle(cell)
               select cell;

        float DistanceFromMiddle(Cell cell)
        {
            // The direction of the car isn't chosen yet.
            var averagePosition = (CenterOf(cell, CarDirection.Up) + CenterOf(cell, CarDirection.Right)) / 2;
            return (averagePosition * new Vector2(0.6f, 1)).Length();
        }
    }

    /// <summary>Returns the middle of the two cells that a car covers.</summary>
    Vector2 CenterOf(Cell cell, CarDirection direction)
    {
        var positionInCells = new Vector2(cell.X, cell.Y) + CenterOffset(direction);
        return gridStartPosition + positionInCells * gridCellSize;
    }

    /// <summary>Returns the cell of a car whose middle is nearly at this position.</summary>
    Cell CellAt(Vector2 center, CarDirection direction)
    {
        var positionInCells = (center - gridStartPosition) / gridCellSize - CenterOffset(direction);
        return new((int)MathF.Round(positionInCells.X), (int)MathF.Round(positionInCells.Y));
    }

    /// <summary>Returns the offset from the bottom left corner of a car's cell to the middle of the car, in cells.</summary>
    static Vector2 CenterOffset(CarDirection direction) => Park.IsVertical(direction) ? new(0.5f, 1) : new(1, 0.5f);
}
