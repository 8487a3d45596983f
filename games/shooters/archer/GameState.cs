namespace Whale.Shooters.Archer;

public enum GameState { Start, Playing, Win, Lose }
