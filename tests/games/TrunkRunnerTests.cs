using Whale.Characters;
using Whale.Runners.TrunkRunner;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class TrunkRunnerTests
{
    static readonly Vector2 Anywhere = new(1200, 300);

    readonly Play play = Play.Open(new TrunkRunnerScene());

    ymxzGameManager Game => play.Get<ymxzGameManager>();

    internal GameTrial GameTrial => new(play.Tap("开始"), RollWhenBlocked) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    [Fact]
    public void A_child_who_waits_for_a_branch_runs_much_longer_than_blind_taps()
    {
        var (looking, blind) = (0f, 0f);
        for (var seed = 1; seed <= 5; seed++)
        {
            looking += new TrunkRunnerTests().Run(seed, isLooking: true) / 5;
            blind += new TrunkRunnerTests().Run(seed, isLooking: false) / 5;
        }
        Assert.True(looking > 60 && looking > blind * 3, $"A child who looks ran for {looking} s, and one who taps blindly {blind}.");
        Assert.InRange(blind, 7, 30);
    }

    [Fact]
    public void Rolling_the_trunk_in_a_steady_rhythm_soon_fails() => Assert.True(BlindPlayerList.IsBeaten("the middle every 2 s", "TrunkRunner"));

    [Fact]
    public void The_trunk_always_has_a_free_side_and_rolls_by_whole_quarters()
    {
        play.Tap("开始").Wait(1);
        var trunk = play.Get<Trunk>();
        foreach (var piece in play.World.FindAll<ymxzTrunkController>())
            Assert.Contains([0, 90, 180, 270], angle => !piece.HasBranchOnTop(angle, 1));

        // The second tap comes too early and has no effect.
        play.Tap(Anywhere).Tap(Anywhere).Wait(0.3f);
        Assert.False(trunk.IsRolling);
        var (up, front) = (Vector3.Transform(Vector3.UnitY, trunk.Node.Rotation), Vector3.Transform(-Vector3.UnitZ, trunk.Node.Rotation));
        Assert.True(Vector3.Distance(Vector3.UnitZ, up) < 1e-4f && Vector3.Distance(Vector3.UnitY, front) < 1e-4f);
    }

    [Fact]
    public void The_arrow_shows_in_which_direction_a_tap_rolls_the_trunk()
    {
        play.Tap("开始").Wait(0.5f);
        Assert.Equal((1, Vector3.UnitY), (ArrowHeight(), FrontAfterTap())); // The trunk has rolled, and its front side now faces up.
        ScoreManager.Instance!.AddScore(19);
        play.Wait(1);
        Assert.Equal((-1, -Vector3.UnitZ), (ArrowHeight(), FrontAfterTap())); // The trunk has rolled back to its initial rotation.

        float ArrowHeight() => Game.rollButton.Node.GetInChildren<Picture>()!.Node.LocalScale.Y;

        Vector3 FrontAfterTap()
        {
            var front = Vector3.Transform(-Vector3.UnitZ, play.Tap(Anywhere).Wait(0.3f).Get<Trunk>().Node.Rotation);
            return new(MathF.Round(front.X), MathF.Round(front.Y), MathF.Round(front.Z));
        }
    }

    [Fact]
    public void A_run_after_a_fall_starts_afresh()
    {
        play.Tap("开始");
        for (var round = 0; round < 3; round++)
        {
            play.Until(() => !Game.IsPlaying, () => play.Tap(Anywhere).Wait(0.5f));
            play.Wait(2);
            Assert.Contains("哎呀！", play.Texts);
            play.Tap("再试一次").Wait(0.3f);
            Assert.Equal((true, 0), (Game.IsPlaying, ScoreManager.Instance!.Score));
            Assert.InRange(play.World.FindAll<ymxzTrunkController>().Count - Trunk.maxNumberOfTrunk, 0, 5);
        }
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("树干快跑", play.Texts);
    }

    /// <summary>Plays a run of at most two minutes and returns its duration in seconds.</summary>
    float Run(int seed, bool isLooking)
    {
        while (seed-- > 0) Game.Play();
        var child = new SimulatedChild(play);
        return child.Play(120, () =>
        {
            if (isLooking) RollWhenBlocked(child);
            else child.TapBlindly();
        }, until: () => !Game.IsPlaying);
    }

    void RollWhenBlocked(SimulatedChild child)
    {
        if (Game.trunk.FreeDistance < 1) child.Tap(Anywhere);
    }
}
