namespace Whale.TapGames.BrickBreaker;

public enum GameState
{
    Start,
    Playing,
    GameOver,
}
