namespace Whale.PlacementPuzzles.CarPark;

/// <summary>What a level holds.</summary>
/// <param name="Strong">How many of the monsters need two hits.</param>
/// <param name="Interval">Seconds from one monster to the next.</param>
/// <param name="Speed">Of the monsters, in units a second.</param>
public sealed record Level(int Width, int Height, int Rockets, int Slots, int Monsters, int Strong, float Interval, float Speed)
{
    public const int Count = 15;

    /// <param name="number">Counted from 1.</param>
    public static Level Of(int number) => new(
        Width: Math.Min(4 + number / 2, 9),
        Height: number < 3 ? 3 : 4,
        Rockets: Math.Min(number, 8),
        Slots: number < 8 ? 3 : 2,
        Monsters: 6 + 2 * number,
        Strong: number < 4 ? 0 : Math.Min(2 * number - 4, 20),
        Interval: MathF.Max(1, 2.4f - 0.1f * number),
        Speed: 0.6f + 0.04f * number);
}
