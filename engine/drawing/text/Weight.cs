namespace Whale.Engine;

public enum Weight { Bold, Black }
