namespace Whale.Shooters.Archer;

/// <summary>Harms nobody.</summary>
public sealed class BwMeleeEnemy : BwEnemy;
