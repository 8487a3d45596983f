namespace Whale.Runners.HeroDash;

/// <summary>Difficulty of the run from a certain distance on.</summary>
/// <param name="speedCoefficient">Factor on the hero's speed.</param>
/// <param name="obstacles">Groups of obstacles that can appear.</param>
public sealed record xqcDifficultyConfigAsset(float distanceToReachToUnlockThisDifficulty, float speedCoefficient, Template[] obstacles);
