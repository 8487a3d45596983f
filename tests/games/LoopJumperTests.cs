using Whale.Jumps.LoopJumper;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class LoopJumperTests
{
    /// <summary>A round ends after this many seconds, even if the hamster still runs.</summary>
    const float MaxRoundSeconds = 120;

    const int RoundsPerPlayer = 16;

    /// <summary>Seconds from the start until a burr has appeared and reached the wheel.</summary>
    const float SecondsToBurr = 4.5f;

    readonly Play play = Play.Open(new LoopJumperScene()).Tap("开始");

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: JumpAway, Score: () => Game.point) { IsOver = () => !Game.IsPlaying };

    xhsGameManager Game => play.Get<xhsGameManager>();
    xhsPlayer Hamster => play.Get<xhsPlayer>();

    [Fact]
    public void A_child_who_jumps_away_from_the_burrs_gets_the_most_nuts()
    {
        var looking = AverageScore(JumpAway);
        var tappingBlindly = AverageScore(child => child.TapBlindly());
        var hammering = AverageScore(child => child.Hammer(Key.Space));
        Assert.InRange(looking, 80, 300);
        Assert.InRange(tappingBlindly, 5, looking / 3);
        Assert.InRange(hammering, 5, looking / 3);
    }

    [Fact]
    public void A_child_gets_much_further_than_a_hamster_that_only_runs() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "LoopJumper", againstBlindPlayer: "nothing");

    [Fact]
    public void A_jump_bursts_a_burr_and_running_into_one_ends_the_round()
    {
        play.Wait(SecondsToBurr);
        var burr = play.Get<xhsHazard>();
        // The hamster will jump across the wheel, and land on the burr on the opposite side.
        burr.Angle = Hamster.Angle + 180;
        burr.LapTime = Hamster.LapTime; // stays on the opposite side
        play.Tap(Key.Space).Wait(0.4f);
        Assert.Empty(play.World.FindAll<xhsHazard>());
        Assert.True(Game.IsPlaying);

        play.Wait(SecondsToBurr);
        var nextBurr = play.Get<xhsHazard>();
        nextBurr.Angle = Hamster.Angle + 30;
        nextBurr.LapTime = 1000; // almost stands still
        play.Wait(1);
        Assert.False(Game.IsPlaying);

        var nuts = Game.point;
        play.Wait(1.5f).Tap(Key.Escape).Wait(0.5f);
        Assert.Contains($"Best\n {nuts}", play.Texts);
        Assert.Contains($"Last\n {nuts}", play.Texts);
    }

    double AverageScore(Action<SimulatedChild> act) => Enumerable.Range(0, RoundsPerPlayer).Average(_ => PlayRound(act));

    /// <summary>Plays one round, starts the next one, and returns the score.</summary>
    int PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(MaxRoundSeconds, () => act(child), until: () => !Game.IsPlaying);
        var score = Game.point;
        if (Game.IsPlaying) play.Tap(Key.Escape).Wait(0.5f).Tap("开始");
        else play.Wait(2).Tap("再试一次");
        return score;
    }

    /// <summary>Jumps if a burr is about to reach the hamster.</summary>
    void JumpAway(SimulatedChild child)
    {
        foreach (var burr in play.World.FindAll<xhsHazard>())
        {
            var angleToBurr = Angles.Difference(Hamster.Angle, burr.Angle);
            var relativeSpeed = 360 / burr.LapTime - 360 / Hamster.LapTime;
            var secondsAhead = child.Reaction + 0.4f;
            var futureAngleToBurr = angleToBurr + relativeSpeed * secondsAhead;
            var willBeNear = MathF.Abs(futureAngleToBurr) < 22;
            var willHavePassed = MathF.Sign(angleToBurr) != MathF.Sign(futureAngleToBurr);
            if (willBeNear || willHavePassed) child.Tap(Key.Space);
        }
    }
}
