namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>Shows authors which cars can leave: a line leads from each of them out of the square.</summary>
public sealed class FreePaths : Component, IOutlined
{
    public required DaGameManager Game { get; init; }

    public Color OutlineColor => Theme.Green;

    public IEnumerable<Vector3[]> Outlines =>
        from car in Game.Cars
        where car.HasFreePath
        select new[] { new Vector3(car.Node.Position2D, 0), new Vector3(car.PathEnd, 0) };
}
