namespace Whale.Runners.FruitJumper;

public enum GameState { MainMenu, Playing, GameOver }
