namespace Whale.Characters;

public enum RunState { Prepare, Playing, GameOver }
