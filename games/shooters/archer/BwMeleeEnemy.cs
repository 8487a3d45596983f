namespace Whale.Shooters.Archer;

/// <summary>A balloon without a raccoon. In spite of the name of the class, it never fights.</summary>
public sealed class BwMeleeEnemy : BwEnemy;
