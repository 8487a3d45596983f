namespace Whale.Runners.ColourBall;

public enum GameState { MainMenu, Playing, GameOver, Paused }
