namespace Whale.TapGames.TowerStacking;

public enum GameState { Menu, Playing, GameOver }
