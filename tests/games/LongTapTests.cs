namespace Whale.Tests.Games;

/// <summary>
/// A young child's finger stays on the screen or on a key for longer than an adult's, but it still means a single tap. So a child who taps
/// like this has to get nearly as far as one who taps briefly.
/// </summary>
public class LongTapTests
{
    /// <summary>Seconds for which a four-year-old's tap usually lasts.</summary>
    const float LongTapTime = 0.4f;

    /// <summary>A game that reacts when the finger is lifted takes a little longer.</summary>
    const float MinFraction = 0.5f;

    /// <summary>In this game, the simulated child only uses the arrow keys. On a touchscreen, the ship follows the finger.</summary>
    const string GameWithFastShip = "SpaceShooter";

    public static TheoryData<string> Games => [.. GameTrial.Games.Where(game => game != GameWithFastShip)];

    [Theory]
    [MemberData(nameof(Games))]
    public void A_child_whose_taps_last_longer_gets_nearly_as_far(string game)
    {
        var usualGain = Play(game, SimulatedChild.TapTime);
        var gain = Play(game, LongTapTime);
        Assert.True(gain >= usualGain * MinFraction, $"With long taps, the child gains only {gain} instead of {usualGain}.");
    }

    static float Play(string game, float tapTime)
    {
        var trial = GameTrial.Open(game) with { Seconds = 60 };
        var child = new SimulatedChild(trial.Play, delay: 0.5f) { MinTapTime = tapTime };
        return trial.Run(child, () => trial.Act(child));
    }
}
