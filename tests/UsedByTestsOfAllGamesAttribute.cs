namespace Whale.Tests;

/// <summary>
/// Marks the method that starts a game's <see cref="GameTrial"/>. Tests that check the same things in each game call it, and so do
/// <c>./bench --blind-players</c>, <c>--levels</c>, <c>--flashes</c> and <c>--pictures</c>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class UsedByTestsOfAllGamesAttribute : Attribute;
