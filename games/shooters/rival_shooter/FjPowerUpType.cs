namespace Whale.Shooters.RivalShooter;

public enum FjPowerUpType { FireRate, DoubleFire, Shield, Laser }
