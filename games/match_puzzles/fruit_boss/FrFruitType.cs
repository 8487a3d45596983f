namespace Whale.MatchPuzzles.FruitBoss;

public enum FrFruitType
{
    Apple,
    Orange,
    Banana,
    Grape,
    Pear,
    Strawberry,
}
