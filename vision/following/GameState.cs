namespace Whale.Vision.Following;

/// <summary>Phase of an exercise.</summary>
public enum GameState { Start, Playing, Rest }
