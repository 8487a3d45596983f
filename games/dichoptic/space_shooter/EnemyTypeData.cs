namespace Whale.Dichoptic.SpaceShooter;

/// <param name="health">Number of ordinary bullets that destroy the enemy.</param>
/// <param name="speed">Units per second at which the enemy comes down.</param>
/// <param name="fireRate">
/// Despite the name, the seconds in which the enemy shoots twice. It also waits for this long before its first shot. An enemy with 0 never
/// shoots.
/// </param>
public sealed record EnemyTypeData(int health, int score, float speed, float fireRate = 0)
{
    public bool CanShoot => fireRate > 0;
}
