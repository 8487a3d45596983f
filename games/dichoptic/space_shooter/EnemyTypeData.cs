namespace Whale.Dichoptic.SpaceShooter;

/// <param name="speed">Units that it comes down in a second.</param>
/// <param name="fireRate">Seconds between its shots; 0 if it doesn't shoot.</param>
public sealed record EnemyTypeData(int health, int score, float speed, float fireRate = 0);
