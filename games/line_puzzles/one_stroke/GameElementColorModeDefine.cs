namespace Whale.LinePuzzles.OneStroke;

/// <summary>A colour theme of the game.</summary>
/// <param name="Wall">Picture on the cells that the path can't pass.</param>
/// <param name="PathColors">Colours for the path. Each level gets one of them at random.</param>
public sealed record GameElementColorModeDefine(
    string colorModeName,
    Scenery Background,
    Color CellColor,
    Art Wall,
    params Color[] PathColors);
