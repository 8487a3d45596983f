namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Powers that the ship can have for a while.</summary>
public enum PowerUpType
{
    DoubleBullet,
    TripleBullet,
    DamageBoost,
    FireRateBoost,
}
