namespace Whale.Dichoptic.TargetFish;

/// <summary>Difficulty of a level. Speeds are in units per second.</summary>
/// <param name="MinTargets">Minimum number of fish that the child has to find.</param>
/// <param name="MaxTargets">Maximum number of fish that the child has to find.</param>
/// <param name="FishCount">Number of all fish in the tank.</param>
/// <param name="HasTurns">Whether fish also change their direction in the middle of the tank.</param>
public sealed record Level(
    float Seconds, int MinTargets, int MaxTargets, int FishCount, float MinSpeed, float MaxSpeed, bool HasTurns = false)
{
    /// <summary>Maximum number of fish. If there were more, they would hide each other.</summary>
    const int MaxFishCount = 150;

    public static Level Of(int number) => number switch
    {
        <= 3 => new(Seconds: 60, MinTargets: 5, MaxTargets: 8, FishCount: 50, MinSpeed: 0.5f, MaxSpeed: 1),
        <= 6 => new(Seconds: 50, MinTargets: 8, MaxTargets: 12, FishCount: 70, MinSpeed: 1, MaxSpeed: 1.5f),
        <= 9 => new(Seconds: 45, MinTargets: 10, MaxTargets: 15, FishCount: 90, MinSpeed: 1.5f, MaxSpeed: 2.5f),
        _ => new(
            Seconds: 40, MinTargets: 12, MaxTargets: 15, FishCount: Math.Min(10 * number, MaxFishCount),
            MinSpeed: 2, MaxSpeed: 3, HasTurns: true),
    };
}
