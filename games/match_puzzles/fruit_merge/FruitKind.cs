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
        new(Score: 1, Radius: 0.4f, Juice: new(0.5f, 0, 0.5f), FruitPictures.Grape),
        new(Score: 5, Radius: 0.49f, Juice: new(1, 0, 0), FruitPictures.Cherry),
        new(Score: 10, Radius: 0.59f, Juice: new(1, 0.5f, 0), FruitPictures.Orange),
        new(Score: 20, Radius: 0.7f, Juice: new(1, 0.92f, 0.016f), FruitPictures.Lemon),
        new(Score: 30, Radius: 0.81f, Juice: new(0.5f, 0.8f, 0), FruitPictures.Kiwi),
        new(Score: 40, Radius: 0.92f, Juice: new(0.8f, 0.2f, 0.2f), FruitPictures.Tomato),
        new(Score: 50, Radius: 1.03f, Juice: new(1, 0.8f, 0.6f), FruitPictures.Peach),
        new(Score: 60, Radius: 1.15f, Juice: new(1, 0.9f, 0), FruitPictures.Pineapple),
        new(Score: 70, Radius: 1.28f, Juice: new(0.8f, 0.8f, 0.8f), FruitPictures.Coconut),
        new(Score: 80, Radius: 1.45f, Juice: new(0.1f, 0.8f, 0.1f), FruitPictures.HalfWatermelon),
        new(Score: 100, Radius: 2.1f, Juice: new(0, 0.6f, 0), FruitPictures.Watermelon),
    ];

    public static FruitKind Of(FruitType type) => All[(int)type];
}
