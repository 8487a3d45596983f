namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>Words of praise, of which the child sees one at random.</summary>
/// <param name="color">By default, the colour of all floating texts.</param>
public sealed record TextState(string[] texts, Color? color = null);
