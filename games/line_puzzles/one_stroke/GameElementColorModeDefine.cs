namespace Whale.LinePuzzles.OneStroke;

/// <summary>A colour theme of the game.</summary>
/// <param name="Cell">Colour of the board's cells.</param>
/// <param name="Wall">Picture on the cells that the path can't pass.</param>
/// <param name="Paths">Colours for the path. Each level gets one of them at random.</param>
public sealed record GameElementColorModeDefine(string colorModeName, Scenery Background, Color Cell, Art Wall, params Color[] Paths);
