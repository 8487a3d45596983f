using Whale.Jumps.LoopJumper;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class LoopJumperTests
{
    const float LongestRound = 120;

    readonly Play play = Play.Open(new LoopJumperScene()).Tap("开始");

    internal GameTrial GameTrial => new(play, JumpAway, () => Game.point) { IsOver = () => !Game.IsPlaying };

    xhsGameManager Game => play.Get<xhsGameManager>();
    xhsPlayer Hamster => play.Get<xhsPlayer>();

    [Fact]
    public void A_child_who_jumps_away_from_the_burrs_gets_the_most_nuts()
    {
        var looking = Enumerable.Range(0, 16).Average(_ => PlayRound(JumpAway));
        var guessing = Enumerable.Range(0, 16).Average(_ => PlayRound(child => child.TapBlindly()));
        Assert.InRange(looking, 80, 300);
        Assert.InRange(guessing, 5, looking / 3);
        Assert.InRange(Enumerable.Range(0, 16).Average(_ => PlayRound(child => child.Hammer(Key.Space))), 5, looking / 3);
    }

    [Fact]
    public void A_hamster_that_only_runs_soon_meets_a_burr() => Assert.True(BlindPlayerList.IsBeaten("nothing", "LoopJumper"));

    [Fact]
    public void A_jump_bursts_a_burr_and_running_into_one_ends_the_round()
    {
        play.Wait(4.5f);
        Put(180).Tap(Key.Space).Wait(0.4f);
        Assert.Empty(play.World.FindAll<xhsHazard>());
        Assert.True(Game.IsPlaying);

        play.Wait(4.5f);
        Put(30).Wait(1);
        Assert.False(Game.IsPlaying);
        var nuts = Game.point;
        play.Wait(1.5f).Tap(Key.Escape).Wait(0.5f);
        Assert.Contains($"Best\n {nuts}", play.Texts);
        Assert.Contains($"Last\n {nuts}", play.Texts);
    }

    /// <summary>Places the burr this many degrees ahead of the hamster.</summary>
    Play Put(float ahead)
    {
        var burr = play.Get<xhsHazard>();
        (burr.Angle, burr.LapTime) = (Hamster.Angle + ahead, ahead > 90 ? Hamster.LapTime : 1000);
        return play;
    }

    /// <summary>Jumps if a burr is about to reach the hamster.</summary>
    void JumpAway(SimulatedChild child)
    {
        foreach (var burr in play.World.FindAll<xhsHazard>())
        {
            var ahead = Angles.Difference(Hamster.Angle, burr.Angle);
            var soon = ahead + (360 / burr.LapTime - 360 / Hamster.LapTime) * (child.Reaction + 0.4f);
            if (MathF.Abs(soon) < 22 || MathF.Sign(ahead) != MathF.Sign(soon)) child.Tap(Key.Space);
        }
    }

    int PlayRound(Action<SimulatedChild> want)
    {
        var child = new SimulatedChild(play);
        child.Play(LongestRound, () => want(child), until: () => !Game.IsPlaying);
        var score = Game.point;
        if (Game.IsPlaying) play.Tap(Key.Escape).Wait(0.5f).Tap("开始");
        else play.Wait(2).Tap("再试一次");
        return score;
    }
}
