namespace Whale.Tests.Games;

/// <summary>A young child's finger stays on the screen or on a key for longer than an adult's, but it still means a single tap.</summary>
public class LongTapTests : TapHabitTests
{
    /// <summary>Seconds for which a four-year-old's tap usually lasts.</summary>
    const float LongTapTime = 0.4f;

    /// <summary>
    /// Seconds from a child's decision until the finger is lifted. They are the same for brief and long taps, so that both children tap
    /// equally often.
    /// </summary>
    const float SecondsPerTap = 0.6f;

    public static TheoryData<string> Games => [.. GameTrial.Games];

    [Theory]
    [MemberData(nameof(Games))]
    public void A_child_whose_taps_last_longer_gets_nearly_as_far(string game) => AssertGetsNearlyAsFar(game,
        calm: play => new(play, delay: SecondsPerTap - SimulatedChild.TapTime),
        other: play => new(play, delay: SecondsPerTap - LongTapTime) { MinTapTime = LongTapTime });
}
