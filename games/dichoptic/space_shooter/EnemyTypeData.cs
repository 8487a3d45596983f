namespace Whale.Dichoptic.SpaceShooter;

/// <param name="speed">Units per second at which the enemy comes down.</param>
/// <param name="fireRate">Twice the number of seconds between an enemy's shots, or 0 if it doesn't shoot.</param>
public sealed record EnemyTypeData(int health, int score, float speed, float fireRate = 0);
