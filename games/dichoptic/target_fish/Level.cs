namespace Whale.Dichoptic.TargetFish;

/// <summary>Difficulty of a level. Speeds are in units per second.</summary>
public sealed record Level(float Seconds, int MinTargets, int MaxTargets, int Fish, float LowestSpeed, float HighestSpeed, bool HasTurns = false)
{
    /// <summary>Maximum number of fish. If there were more, they would hide each other.</summary>
    const int MaxFish = 150;

    public static Level Of(int number) => number switch
    {
        <= 3 => new(60, 5, 8, 50, 0.5f, 1),
        <= 6 => new(50, 8, 12, 70, 1, 1.5f),
        <= 9 => new(45, 10, 15, 90, 1.5f, 2.5f),
        _ => new(40, 12, 15, Math.Min(10 * number, MaxFish), 2, 3, HasTurns: true),
    };
}
