namespace Whale.Shooters.RivalShooter;

public enum FjPowerUpType
{
    /// <summary>The ship shoots more often.</summary>
    FireRate,

    /// <summary>The ship fires two shots at a time.</summary>
    DoubleFire,

    /// <summary>The ship survives the next collision.</summary>
    Shield,

    /// <summary>The ship's shots pass through enemies. Ends <see cref="DoubleFire"/>.</summary>
    Laser,
}
