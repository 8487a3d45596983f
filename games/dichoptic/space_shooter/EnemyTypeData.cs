namespace Whale.Dichoptic.SpaceShooter;

/// <param name="speed">Units per second at which the enemy comes down.</param>
/// <param name="fireRate">
/// Seconds between the shots of one timer. An enemy has two timers that shoot alternately, or none if this is 0.
/// </param>
public sealed record EnemyTypeData(int health, int score, float speed, float fireRate = 0);
