namespace Whale.Shooters.Archer;

/// <summary>A balloon that never shoots.</summary>
public sealed class BwMeleeEnemy : BwEnemy;
