namespace Whale.PlacementPuzzles.CarEscape;

public enum GameState { StartMenu, Playing, Win, Lose }
