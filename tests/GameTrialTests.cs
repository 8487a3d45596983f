namespace Whale.Tests;

public class GameTrialTests
{
    /// <summary><c>./bench --flashes</c> finds the trial of a game by the last part of the game's namespace.</summary>
    [Fact]
    public void Every_test_class_with_a_trial_is_named_after_its_game() => Assert.Null(GameTrial.MisnamedGame);
}
