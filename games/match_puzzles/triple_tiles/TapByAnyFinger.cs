namespace Whale.MatchPuzzles.TripleTiles;

/// <summary>Lets any finger tap its node. Without a control, only the first finger could.</summary>
public sealed class TapByAnyFinger : Control;
