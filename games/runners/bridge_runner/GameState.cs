namespace Whale.Runners.BridgeRunner;

public enum GameState
{
    Prepare,
    Playing,
    GameOver,
}
