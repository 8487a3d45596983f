namespace Whale.Jumps.TwoBalls;

public enum GameState { Prepare, Playing, GameOver }
