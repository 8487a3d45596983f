namespace Whale.Tests.Puzzles;

/// <summary>A level of a game, either from its files or a new one.</summary>
/// <param name="Text">The level in the format of the game's files.</param>
/// <param name="Fingerprint">Identifies the level. Levels that look the same to a child have the same fingerprint.</param>
/// <param name="MeasureTries">
/// Returns the average number of tries to win the level, for each <see cref="PlayStyle"/>. This takes long, so only call it if necessary.
/// </param>
sealed record PuzzleLevel(string Text, string Fingerprint, Func<double[]> MeasureTries);
