namespace Whale.Jumps.WaveHopper;

public enum GameState { Prepare, Playing, GameOver }
