namespace Whale.Engine;

/// <summary>How thick letters are.</summary>
public enum Weight { Regular, Bold, Black }
