namespace Whale.PlacementPuzzles.CarPark;

/// <summary>What a level holds.</summary>
/// <param name="Speed">Of the monsters, in units a second.</param>
public sealed record Level(int Width, int Height, int Rockets, int Slots, int Monsters, float Speed)
{
    public const int Count = 15;

    /// <param name="number">Counted from 1.</param>
    public static Level Of(int number) => new(
        Width: Math.Min(4 + number / 2, 9),
        Height: number < 3 ? 3 : 4,
        Rockets: Math.Min(number, 8),
        Slots: number < 8 ? 3 : 2,
        Monsters: 14 + number,
        Speed: 0.56f + 0.04f * number);
}
