namespace Whale.LinePuzzles.OneStroke;

/// <summary>Colours that go together.</summary>
/// <param name="Cell">Of the field.</param>
/// <param name="Wall">What stands beside the way.</param>
/// <param name="Paths">Of which each level's way gets one.</param>
public sealed record GameElementColorModeDefine(string colorModeName, Scenery Background, Color Cell, Art Wall, params Color[] Paths);
