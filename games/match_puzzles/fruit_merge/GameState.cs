namespace Whale.MatchPuzzles.FruitMerge;

public enum GameState
{
    MainMenu,
    Playing,
    GameOver,
    WinGame,
}
