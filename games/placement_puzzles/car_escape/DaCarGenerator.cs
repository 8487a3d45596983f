namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Fills the car park from the middle outwards, in such a way that all cars can get out.</summary>
public sealed class DaCarGenerator : Component
{
    const float gridCellSize = 0.5f;
    const int gridWidth = 16, gridHeight = 12;

    static readonly Vector2 gridStartPosition = new Vector2(gridWidth, gridHeight) * -gridCellSize / 2;
    static readonly CarDirection[] Directions = Enum.GetValues<CarDirection>();

    public DaGameManager game;

    /// <summary>Creates up to <paramref name="carCount"/> cars, and returns how many of them fitted into the car park.</summary>
    public int GenerateCars(int carCount)
    {
        ClearPreviousCars();
        var (park, placed) = (new Park(gridWidth, gridHeight), 0);
        foreach (var cell in Anchors())
        {
            if (placed == carCount) break;
            var free = Directions.Where(direction => park.CanAdd(cell, direction)).ToArray();
            if (free.Length == 0) continue;
            var direction = Random.Pick(free);
            park.Add(cell, direction);
            var position = PositionOf(cell, direction);
            Node.AddChild($"Car_{++placed}").At(position.X, position.Y).Add(new DaCarController { game = game }).SetDirection(direction);
        }
        return placed;
    }

    public void ClearPreviousCars()
    {
        foreach (var car in Node.Children) car.Destroy();
    }

    /// <summary>Returns the cells for the cars, from the middle outwards.</summary>
    static IEnumerable<Cell> Anchors() =>
        from x in Enumerable.Range(0, gridWidth - 1)
        from y in Enumerable.Range(1, gridHeight - 1)
        orderby ((gridStartPosition + new Vector2(x + 0.5f, y) * gridCellSize) * new Vector2(0.6f, 1)).Length()
        select new Cell(x, y);

    static Vector2 PositionOf(Cell cell, CarDirection direction) =>
        gridStartPosition + (new Vector2(cell.X, cell.Y) + (Park.IsUpright(direction) ? new(0.5f, 1) : new(1, 0.5f))) * gridCellSize;
}
