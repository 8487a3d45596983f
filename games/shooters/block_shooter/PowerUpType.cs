namespace Whale.Shooters.BlockShooter;

public enum PowerUpType { DoubleBullet, SpeedBullet, LaserBullet }
