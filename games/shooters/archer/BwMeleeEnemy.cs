namespace Whale.Shooters.Archer;

/// <summary>An enemy that never shoots: a balloon without a raccoon.</summary>
public sealed class BwMeleeEnemy : BwEnemy;
