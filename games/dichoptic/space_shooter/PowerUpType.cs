namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Temporary power-ups of the ship.</summary>
public enum PowerUpType
{
    DoubleBullet,
    TripleBullet,
    DamageBoost,
    FireRateBoost,
}
