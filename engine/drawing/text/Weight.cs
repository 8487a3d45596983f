namespace Whale.Engine;

/// <summary>How thick letters are.</summary>
public enum Weight { Bold, Black }
