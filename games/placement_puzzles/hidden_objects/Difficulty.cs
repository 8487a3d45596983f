namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>How close together the things lie.</summary>
/// <param name="Gap">From one thing to the next in the first round, in units.</param>
/// <param name="GapMinimum">However many rounds are won.</param>
/// <param name="ShowIconsOnTop">Whether all that is wanted is shown, and no word.</param>
public sealed record Difficulty(string Name, string Icon, Color Color, float Gap, float GapMinimum, bool ShowIconsOnTop = false)
{
    public static readonly Difficulty[] All =
    [
        new("简单", "hatching-chick", Theme.Green, 1.5f, 0.9f),
        new("中等", "rabbit-face", Theme.Blue, 1.2f, 0.7f),
        new("困难", "lion", Theme.Coral, 1, 0.45f),
        new("看图找", "framed-picture", Theme.Purple, 1.3f, 0.7f, ShowIconsOnTop: true),
    ];
}
