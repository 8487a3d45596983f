namespace Whale.PlacementPuzzles.HiddenObjects;

/// <summary>Determines how close together the objects lie, and how the game shows which object to find.</summary>
/// <param name="Gap">Distance between the centres of neighbouring objects in the first round.</param>
/// <param name="GapMinimum">Minimum distance between the centres of neighbouring objects in later rounds.</param>
/// <param name="Size">Size of an object, relative to the distance between the centres. Above 1, objects overlap.</param>
/// <param name="ShowIconsOnTop">Whether the object to find is shown only as a picture, without its name.</param>
public sealed record Difficulty(string Name, string Emoji, Color Color, float Gap, float GapMinimum, float Size = 1.12f, bool ShowIconsOnTop = false)
{
    public static readonly Difficulty[] All =
    [
        new("简单", "hatching-chick", Theme.Green, 1.7f, 0.9f, Size: 0.88f),
        new("中等", "rabbit-face", Theme.Blue, 1.2f, 0.7f),
        new("困难", "lion", Theme.Coral, 1, 0.45f),
        new("看图找", "framed-picture", Theme.Purple, 1.3f, 0.7f, ShowIconsOnTop: true),
    ];

    public bool DoObjectsOverlap => Size >= 1;
}
