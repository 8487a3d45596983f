namespace Whale.Runners.HeroDash;

/// <summary>Speed and obstacles of a run, once the hero has reached a certain distance.</summary>
/// <param name="speedCoefficient">Multiplier for the hero's speed.</param>
/// <param name="obstacles">Groups of obstacles that can appear.</param>
public sealed record xqcDifficultyConfigAsset(float distanceToReachToUnlockThisDifficulty, float speedCoefficient, Template[] obstacles);
