namespace Whale.Tests.Games;

/// <summary>An impatient child doesn't wait for the effect of a tap, so the next tap may be meant for something that has just changed.</summary>
public class ImpatientChildTests : TapHabitTests
{
    /// <summary>Games in which each tap is a step, a turn or a jump, so that a child who repeats it does something else.</summary>
    static readonly string[] GamesThatCountTaps =
    [
        "ColourBall", "ColourJump", "DotLines", "FallingBlocks", "SpeedTunnel", "TortoiseHare", "TwoBalls", "ZigZagTunnel",
    ];

    public static TheoryData<string> Games => [.. GameTrial.Games.Except(GamesThatCountTaps)];

    [Theory]
    [MemberData(nameof(Games))]
    public void A_child_who_taps_until_they_see_an_effect_gets_nearly_as_far(string game) =>
        AssertGetsNearlyAsFar(game, calm: play => new(play), other: play => new(play) { IsImpatient = true });
}
