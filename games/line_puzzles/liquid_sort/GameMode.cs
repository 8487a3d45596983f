namespace Whale.LinePuzzles.LiquidSort;

public enum GameMode
{
    Easy,
    Normal,
    Hard,
}
