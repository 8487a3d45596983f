namespace Whale.Tests.Puzzles;

/// <summary>A generated level of a game.</summary>
/// <param name="Fingerprint">Identifies the level. Levels that look the same to a child have the same fingerprint.</param>
/// <param name="MeasureTries">
/// Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>. This takes long, so only call it if necessary.
/// </param>
sealed record GeneratedLevel(string Fingerprint, Func<double[]> MeasureTries);
