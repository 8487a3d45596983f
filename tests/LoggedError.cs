namespace Whale.Tests;

/// <summary>
/// Thrown when the game has logged an error. A test can expect it: <c>Assert.Throws&lt;LoggedError&gt;(() => play.Tap("开始"))</c>.
/// </summary>
sealed class LoggedError(string text) : Exception(text);
