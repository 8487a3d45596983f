namespace Whale.Shooters.Archer;

/// <summary>A balloon without a raccoon, which never shoots.</summary>
public sealed class BwMeleeEnemy : BwEnemy;
