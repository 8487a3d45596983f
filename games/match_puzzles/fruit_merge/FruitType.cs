namespace Whale.MatchPuzzles.FruitMerge;

/// <summary>Kinds of fruit. Two of a kind merge into one of the next kind.</summary>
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
