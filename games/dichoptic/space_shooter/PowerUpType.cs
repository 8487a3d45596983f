namespace Whale.Dichoptic.SpaceShooter;

/// <summary>What the ship can do for a while.</summary>
public enum PowerUpType
{
    DoubleBullet,
    TripleBullet,
    DamageBoost,
    FireRateBoost,
}
