namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>How close together the things lie.</summary>
/// <param name="Gap">From one thing to the next in the first round, in units.</param>
/// <param name="GapMinimum">However many rounds are won.</param>
/// <param name="Size">Of a thing, in gaps. Where it is less than one, no thing lies on another.</param>
/// <param name="ShowIconsOnTop">Whether what is wanted is shown without a word.</param>
public sealed record Difficulty(string Name, string Icon, Color Color, float Gap, float GapMinimum, float Size = 1.12f, bool ShowIconsOnTop = false)
{
    public static readonly Difficulty[] All =
    [
        new("简单", "hatching-chick", Theme.Green, 1.7f, 0.9f, Size: 0.88f),
        new("中等", "rabbit-face", Theme.Blue, 1.2f, 0.7f),
        new("困难", "lion", Theme.Coral, 1, 0.45f),
        new("看图找", "framed-picture", Theme.Purple, 1.3f, 0.7f, ShowIconsOnTop: true),
    ];
}
