namespace Whale.Shooters.PlanetDefence;

public enum bwxxPickupType
{
    /// <summary>A gun on the planet shoots by itself for a while.</summary>
    Turret,

    /// <summary>The rocket shoots three bullets at a time for a while.</summary>
    SpeedFire,

    /// <summary>A bubble protects the planet for a while.</summary>
    PlanetShield,
}
