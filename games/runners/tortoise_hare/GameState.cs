namespace Whale.Runners.TortoiseHare;

public enum GameState { Menu, Playing, GameOver }
