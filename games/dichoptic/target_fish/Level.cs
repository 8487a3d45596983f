namespace Whale.Dichoptic.TargetFish;

/// <summary>Difficulty of three successive levels. Speeds are in units per second.</summary>
/// <param name="Seconds">Time limit of a level.</param>
/// <param name="MinTargets">Minimum number of fish that the child has to find.</param>
/// <param name="MaxTargets">Maximum number of fish that the child has to find.</param>
/// <param name="FishCount">Number of all fish in the tank. It must be at least <paramref name="MaxTargets"/>.</param>
/// <param name="HasTurns">Whether fish also change their direction in the middle of the tank.</param>
/// <param name="FishIncrease">After the first of these levels, each has this many more fish than the previous one.</param>
public sealed record Level(
    float Seconds,
    int MinTargets,
    int MaxTargets,
    int FishCount,
    float MinSpeed,
    float MaxSpeed,
    bool HasTurns = false,
    int FishIncrease = 0)
{
    public static readonly Level[] All =
    [
        new(Seconds: 60, MinTargets: 5, MaxTargets: 8, FishCount: 50, MinSpeed: 0.5f, MaxSpeed: 1),
        new(Seconds: 50, MinTargets: 8, MaxTargets: 12, FishCount: 70, MinSpeed: 1, MaxSpeed: 1.5f),
        new(Seconds: 45, MinTargets: 10, MaxTargets: 15, FishCount: 90, MinSpeed: 1.5f, MaxSpeed: 2.5f),
        new(Seconds: 40, MinTargets: 12, MaxTargets: 15, FishCount: 100, MinSpeed: 2, MaxSpeed: 3, HasTurns: true, FishIncrease: 10),
    ];
}
