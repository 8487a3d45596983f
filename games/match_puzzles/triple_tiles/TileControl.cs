namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>Lets any finger tap a tile. Without a control, only the first finger could.</summary>
public sealed class TileControl : Control;
