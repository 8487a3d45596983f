namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Points, size and look of a kind of fruit.</summary>
/// <param name="Score">Points for merging two fruits of this kind.</param>
/// <param name="Radius">In world units.</param>
/// <param name="Juice">Colour of the splash when two fruits merge.</param>
public sealed record FruitKind(int Score, float Radius, Color Juice, Art Picture)
{
    /// <summary>Indexed by <see cref="FruitType"/>.</summary>
    public static readonly IReadOnlyList<FruitKind> All =
    [
        new(1, 0.4f, new(0.5f, 0, 0.5f), FruitPictures.Grape),
        new(5, 0.49f, new(1, 0, 0), FruitPictures.Cherry),
        new(10, 0.59f, new(1, 0.5f, 0), FruitPictures.Orange),
        new(20, 0.7f, new(1, 0.92f, 0.016f), FruitPictures.Lemon),
        new(30, 0.81f, new(0.5f, 0.8f, 0), FruitPictures.Kiwi),
        new(40, 0.92f, new(0.8f, 0.2f, 0.2f), FruitPictures.Tomato),
        new(50, 1.03f, new(1, 0.8f, 0.6f), FruitPictures.Peach),
        new(60, 1.15f, new(1, 0.9f, 0), FruitPictures.Pineapple),
        new(70, 1.28f, new(0.8f, 0.8f, 0.8f), FruitPictures.Coconut),
        new(80, 1.45f, new(0.1f, 0.8f, 0.1f), FruitPictures.HalfWatermelon),
        new(100, 2.1f, new(0, 0.6f, 0), FruitPictures.Watermelon),
    ];

    public static FruitKind Of(FruitType type) => All[(int)type];
}
