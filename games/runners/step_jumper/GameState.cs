namespace Whale.Runners.StepJumper;

public enum GameState { Menu, Playing, GameOver }
