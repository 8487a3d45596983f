namespace Whale.Tests.Games;

/// <summary>
/// Children tap in different ways, but mean the same. So in each game, a child with another habit has to get nearly as far as a calm child.
/// There is a class of tests for each habit, because classes run in parallel.
/// </summary>
public abstract class TapHabitTests
{
    const float MinFraction = 0.6f;

    /// <summary>Numbers of trials. A child who gains too little in five trials may only be unlucky, so 30 others follow.</summary>
    static readonly int[] TrialCounts = [5, 30];

    private protected static void AssertGetsNearlyAsFar(string game, Func<Play, SimulatedChild> calm, Func<Play, SimulatedChild> other)
    {
        var calmGain = 0f;
        var otherGain = 0f;
        foreach (var trials in TrialCounts)
        {
            calmGain = MeanGain(game, calm, trials);
            otherGain = MeanGain(game, other, trials);
            if (otherGain >= calmGain * MinFraction) return;
        }
        Assert.Fail($"The child gains only {otherGain} instead of {calmGain}.");
    }

    static float MeanGain(string game, Func<Play, SimulatedChild> createChild, int trials) =>
        Enumerable.Range(0, trials).Average(seed => Gain(game, createChild, seed));

    static float Gain(string game, Func<Play, SimulatedChild> createChild, int seed)
    {
        var trial = Play.WithSeed(seed, () => GameTrial.Open(game)) with { Seconds = 60 };
        var child = createChild(trial.Play);
        return trial.Run(child, () => trial.Act(child));
    }
}
