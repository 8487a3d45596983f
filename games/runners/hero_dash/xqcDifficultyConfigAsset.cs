namespace Whale.Runners.HeroDash;

/// <summary>How hard the run is from a distance on: a share of the hero's speed, and the groups of obstacles that may come.</summary>
public sealed record xqcDifficultyConfigAsset(float distanceToReachToUnlockThisDifficulty, float speedCoefficient, Template[] obstacles);
