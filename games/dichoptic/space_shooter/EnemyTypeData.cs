namespace Whale.Dichoptic.SpaceShooter;

/// <param name="health">Number of ordinary bullets that destroy the enemy.</param>
/// <param name="speed">Units per second at which the enemy comes down.</param>
/// <param name="fireRate">
/// Despite the name, the seconds until the first shot. Each further shot follows after half of this time. An enemy with 0 never shoots.
/// </param>
public sealed record EnemyTypeData(int health, int score, float speed, float fireRate = 0)
{
    public bool CanShoot => fireRate > 0;
}
