namespace Whale.PlacementPuzzles.CarPark;

/// <summary>A level: the size of its car park in cells, the number of cars with rockets, and the number of monsters.</summary>
public sealed record Level(int Width, int Height, int Rockets, int Monsters)
{
    public static readonly IReadOnlyList<Level> All = [.. Enumerable.Range(1, 15).Select(Of)];

    /// <param name="number">Number of the level, starting at 1.</param>
    static Level Of(int number) => new(
        Width: Math.Min(4 + number / 2, 9),
        Height: number < 3 ? 3 : 4,
        Rockets: Math.Min(number, 8),
        Monsters: 14 + number);
}
