namespace Whale.Shooters.PlanetDefence;

public enum bwxxPickupType { Turret, SpeedFire, PlanetShield }
