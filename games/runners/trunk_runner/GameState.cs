namespace Whale.Runners.TrunkRunner;

public enum GameState
{
    Prepare,
    Playing,
    GameOver,
}
