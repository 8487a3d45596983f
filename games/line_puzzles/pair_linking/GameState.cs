namespace Whale.LinePuzzles.PairLinking;

public enum GameState
{
    Menu,
    Playing,
    Victory,
    Failed,
}
