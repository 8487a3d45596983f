namespace Whale.Tests.Games;

/// <summary>Many children tap everything twice, as on a computer's desktop.</summary>
public class DoubleTapTests : TapHabitTests
{
    /// <summary>Games in which each tap is a step, a turn or a shot, so that two taps mean something else than one.</summary>
    static readonly string[] GamesThatCountTaps =
    [
        "ColourBall", "EscapeShooter", "FallingBlocks", "RisingBall", "SpaceShooter", "SpeedTunnel", "TortoiseHare", "ZigZagTunnel",
    ];

    public static TheoryData<string> Games => [.. GameTrial.Games.Except(GamesThatCountTaps)];

    [Theory]
    [MemberData(nameof(Games))]
    public void A_child_who_taps_everything_twice_gets_nearly_as_far(string game) =>
        AssertGetsNearlyAsFar(game, calm: play => new(play), other: play => new(play) { TapsTwice = true });
}
