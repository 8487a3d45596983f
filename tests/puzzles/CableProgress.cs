namespace Whale.Tests.Puzzles;

/// <summary>A partly solved level. The cables are drawn one after another, and cell by cell.</summary>
/// <param name="Filled">All cells with a lamp or a cable. Each cell is one bit.</param>
/// <param name="Cable">Index of the cable that is being drawn.</param>
/// <param name="Head">The cell that this cable has reached.</param>
readonly record struct CableProgress(UInt128 Filled, int Cable, Cell Head);
