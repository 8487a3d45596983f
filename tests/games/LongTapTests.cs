namespace Whale.Tests.Games;

/// <summary>
/// A young child's finger stays on the screen or on a key for longer than an adult's, but it still means a single tap. So a child who taps
/// like this has to get nearly as far as one who taps briefly.
/// </summary>
public class LongTapTests
{
    /// <summary>Seconds for which a four-year-old's tap usually lasts.</summary>
    const float LongTapTime = 0.4f;

    /// <summary>
    /// Seconds from a child's decision until the finger is lifted. They are the same for brief and long taps, so that both children tap
    /// equally often.
    /// </summary>
    const float SecondsPerTap = 0.6f;

    const float MinFraction = 0.6f;

    /// <summary>Numbers of trials. A child who gains too little in five trials may only be unlucky, so 30 others follow.</summary>
    static readonly int[] TrialCounts = [5, 30];

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void A_child_whose_taps_last_longer_gets_nearly_as_far(string game)
    {
        var usualGain = 0f;
        var gain = 0f;
        foreach (var trials in TrialCounts)
        {
            usualGain = MeanGain(game, SimulatedChild.TapTime, trials);
            gain = MeanGain(game, LongTapTime, trials);
            if (gain >= usualGain * MinFraction) return;
        }
        Assert.Fail($"With long taps, the child gains only {gain} instead of {usualGain}.");
    }

    static float MeanGain(string game, float tapTime, int trials) =>
        Enumerable.Range(0, trials).Average(seed => Gain(game, tapTime, seed));

    static float Gain(string game, float tapTime, int seed)
    {
        var trial = Play.WithSeed(seed, () => GameTrial.Open(game)) with { Seconds = 60 };
        var child = new SimulatedChild(trial.Play, delay: SecondsPerTap - tapTime) { MinTapTime = tapTime };
        return trial.Run(child, () => trial.Act(child));
    }
}
