namespace Whale.Runners.RoadRunner;

public enum kbscGameState
{
    Prepare,
    Playing,
    GameOver,
}
