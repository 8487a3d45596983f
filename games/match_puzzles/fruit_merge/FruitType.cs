namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Two of a kind make one of the next.</summary>
public enum FruitType
{
    Grape,
    Cherry,
    Orange,
    Lemon,
    Kiwi,
    Tomato,
    Peach,
    Pineapple,
    Coconut,
    HalfWatermelon,
    Watermelon,
}
