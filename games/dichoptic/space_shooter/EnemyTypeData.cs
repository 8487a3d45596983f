namespace Whale.Dichoptic.SpaceShooter;

/// <param name="health">Number of ordinary bullets that destroy the enemy.</param>
/// <param name="speed">Units per second at which the enemy comes down.</param>
/// <param name="fireRate">The enemy shoots every <c>fireRate / 2</c> seconds, or never if this is 0.</param>
public sealed record EnemyTypeData(int health, int score, float speed, float fireRate = 0)
{
    public bool CanShoot => fireRate > 0;
}
