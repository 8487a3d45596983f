namespace Whale.Engine;

/// <summary>Font weight.</summary>
public enum Weight { Bold, Black }
