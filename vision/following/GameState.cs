namespace Whale.Vision.Following;

/// <summary>What an exercise is at.</summary>
public enum GameState { Start, Playing, Rest }
