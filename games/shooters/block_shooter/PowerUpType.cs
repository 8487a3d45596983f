namespace Whale.Shooters.BlockShooter;

public enum PowerUpType
{
    /// <summary>The whale sprays two drops side by side.</summary>
    DoubleBullet,

    /// <summary>The whale sprays more often.</summary>
    SpeedBullet,

    /// <summary>Each drop counts twice.</summary>
    LaserBullet,
}
