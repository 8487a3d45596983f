namespace Whale.PlacementPuzzles.CarPark;

/// <summary>What a level holds.</summary>
/// <param name="Inwards">How likely a car at the edge looks inwards, if it can.</param>
/// <param name="Strong">How many of the monsters need two hits.</param>
/// <param name="Interval">Seconds from one monster to the next.</param>
/// <param name="Speed">Of the monsters, in units a second.</param>
public sealed record Level(int Width, int Height, int Rockets, float Inwards, int Slots, int Monsters, int Strong, float Interval, float Speed)
{
    public const int Count = 15;

    /// <param name="number">Counted from 1.</param>
    public static Level Of(int number) => new(
        Width: Math.Min(4 + number / 2, 9),
        Height: number < 3 ? 3 : 4,
        Rockets: Math.Min(number, 8),
        Inwards: MathF.Min(0.25f * (number - 1), 1),
        Slots: number < 8 ? 3 : 2,
        Monsters: 6 + 2 * number,
        Strong: number < 3 ? 0 : Math.Min(3 * number - 6, 30),
        Interval: MathF.Max(1, 1.9f - 0.12f * number),
        Speed: 0.7f + 0.05f * number);
}
