using Whale.Jumps.LoopJumper;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class LoopJumperTests
{
    /// <summary>A round ends after this many seconds, even if the hamster still runs.</summary>
    const float MaxRoundSeconds = 120;

    /// <summary>Seconds from the start until a burr has appeared and reached the wheel.</summary>
    const float SecondsToBurr = 4.5f;

    readonly Play play = Play.Open(new LoopJumperScene()).Tap("开始");

    xhsGameManager Game => play.Get<xhsGameManager>();
    xhsPlayer Hamster => play.Get<xhsPlayer>();

    [Fact]
    public void A_child_who_jumps_away_from_the_burrs_gets_the_most_nuts()
    {
        var looking = AverageScore(new LoopJumperPlayer(play).JumpAwayFromBurrs);
        var tappingBlindly = AverageScore(child => child.TapBlindly());
        var hammering = AverageScore(child => child.Hammer(Key.Space));
        Assert.InRange(looking, 80, 300);
        Assert.InRange(tappingBlindly, 5, looking / 3);
        Assert.InRange(hammering, 5, looking / 3);
    }

    double AverageScore(Action<SimulatedChild> act)
    {
        const int rounds = 16;
        var scores = new List<int>();
        for (var round = 0; round < rounds; round++) scores.Add(PlayRound(act));
        return scores.Average();
    }

    /// <summary>Plays one round, starts the next one, and returns the score.</summary>
    int PlayRound(Action<SimulatedChild> act)
    {
        var child = new SimulatedChild(play);
        child.Play(MaxRoundSeconds, () => act(child), until: () => !Game.IsPlaying);
        var score = Game.point;
        if (Game.IsPlaying) play.Tap(Key.Escape).Wait(0.5f).Tap("开始"); // The time is up, but no result page has opened.
        else play.Wait(2).Tap("再试一次");
        return score;
    }

    [Fact]
    public void A_child_gets_much_further_than_a_hamster_that_only_runs() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "LoopJumper", againstBlindPlayer: "nothing");

    [Fact]
    public void A_hamster_that_jumps_on_a_burr_bursts_it()
    {
        play.Wait(SecondsToBurr);
        // The hamster jumps across the wheel, so it lands on a burr on the opposite side.
        var burr = play.Get<xhsHazard>();
        burr.Angle = Hamster.Angle + 180;
        burr.LapTime = Hamster.LapTime; // At equal speed, the burr stays on the opposite side.

        play.Tap(Key.Space).Wait(0.4f);
        Assert.Empty(play.World.FindAll<xhsHazard>());
        Assert.True(Game.IsPlaying);
    }

    [Fact]
    public void A_hamster_that_runs_into_a_burr_ends_the_round_and_the_score_is_shown()
    {
        play.Wait(SecondsToBurr);
        var burr = play.Get<xhsHazard>();
        burr.Angle = Hamster.Angle + 30;
        burr.LapTime = 1000; // The burr almost stands still.
        play.Wait(1);
        Assert.False(Game.IsPlaying);

        var nuts = Game.point;
        play.Wait(1.5f);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains($"Best\n {nuts}", play.Texts);
        Assert.Contains($"Last\n {nuts}", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: new LoopJumperPlayer(play).JumpAwayFromBurrs, Score: () => Game.point)
    {
        IsOver = () => !Game.IsPlaying,
    };
}
