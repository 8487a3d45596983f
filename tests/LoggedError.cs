namespace Whale.Tests;

/// <summary>The game has logged an error. A test that wants one says so: <c>Assert.Throws&lt;LoggedError&gt;(() => play.Tap("开始"))</c>.</summary>
sealed class LoggedError(string text) : Exception(text);
