using Whale.Characters;
using Whale.Runners.TrunkRunner;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class TrunkRunnerTests
{
    /// <summary>A position without a button. A tap anywhere rolls the trunk.</summary>
    static readonly Vector2 Anywhere = new(1200, 300);

    readonly Play play = Play.Open(new TrunkRunnerScene());

    ymxzGameManager Game => play.Get<ymxzGameManager>();

    [Fact]
    public void A_child_who_waits_for_a_branch_runs_much_longer_than_blind_taps()
    {
        var looking = MeanDuration(isLooking: true);
        var blind = MeanDuration(isLooking: false);
        var isMuchLonger = looking > 60 && looking > blind * 3;
        Assert.True(isMuchLonger, $"A child who looks ran for {looking} s, and one who taps blindly {blind}.");
        Assert.InRange(blind, 7, 30);

        // Another instance of this class opens another game for each run.
        static float MeanDuration(bool isLooking) => Enumerable.Range(1, 5).Average(run => new TrunkRunnerTests().PlayRun(run, isLooking));
    }

    /// <summary>Plays a run of at most two minutes and returns its duration in seconds.</summary>
    /// <param name="number">Number of the run, starting at 1.</param>
    float PlayRun(int number, bool isLooking)
    {
        // Each start generates another trunk, so this skips the trunks of the runs before.
        for (var run = 1; run <= number; run++) Game.Play();
        var child = new SimulatedChild(play);
        return child.Play(120, Act, until: () => !Game.IsPlaying);

        void Act()
        {
            if (isLooking) RollWhenBlocked(child);
            else child.TapBlindly();
        }
    }

    [Fact]
    public void Rolling_the_trunk_in_a_steady_rhythm_soon_fails() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "TrunkRunner", againstBlindPlayer: "the middle every 2 s");

    [Fact]
    public void The_trunk_always_has_a_free_side()
    {
        play.Tap("开始").Wait(1);
        foreach (var piece in play.World.FindAll<ymxzTrunkController>())
        {
            Assert.Contains([0, 90, 180, 270], trunkAngle => !piece.HasBranchOnTop(trunkAngle, maxDeviation: 1));
        }
    }

    [Fact]
    public void A_tap_rolls_the_trunk_by_a_quarter_and_a_second_one_meanwhile_has_no_effect()
    {
        play.Tap("开始").Wait(1);
        play.Tap(Anywhere).Tap(Anywhere).Wait(0.3f);
        var trunk = play.Get<Trunk>();
        Assert.False(trunk.IsRolling);

        // A quarter turn moves the top of the trunk to the back, and its front to the top.
        var top = Vector3.UnitY;
        var back = Vector3.UnitZ;
        var movedTop = Vector3.Transform(top, trunk.Node.Rotation);
        var movedFront = Vector3.Transform(-back, trunk.Node.Rotation);
        Assert.True(Vector3.Distance(back, movedTop) < 1e-4f);
        Assert.True(Vector3.Distance(top, movedFront) < 1e-4f);
    }

    [Fact]
    public void The_arrow_shows_in_which_direction_a_tap_rolls_the_trunk()
    {
        play.Tap("开始").Wait(0.5f);
        Assert.Equal(1, ArrowScale());
        // The trunk rolls, and its front side then faces up.
        Assert.Equal(Vector3.UnitY, FrontSideAfterTap());

        // The next second adds the twentieth point, which changes the direction.
        ScoreManager.Instance!.AddScore(19);
        play.Wait(1);
        Assert.Equal(-1, ArrowScale());
        // The trunk rolls back to its initial rotation.
        Assert.Equal(-Vector3.UnitZ, FrontSideAfterTap());

        float ArrowScale() => Game.rollButton.Node.GetInChildren<Picture>()!.Node.LocalScale.Y;

        Vector3 FrontSideAfterTap()
        {
            play.Tap(Anywhere).Wait(0.3f);
            var frontSide = Vector3.Transform(-Vector3.UnitZ, play.Get<Trunk>().Node.Rotation);
            return new(MathF.Round(frontSide.X), MathF.Round(frontSide.Y), MathF.Round(frontSide.Z));
        }
    }

    [Fact]
    public void A_run_after_a_fall_starts_afresh()
    {
        play.Tap("开始");
        for (var run = 0; run < 3; run++)
        {
            play.Until(() => !Game.IsPlaying, () => play.Tap(Anywhere).Wait(0.5f));
            play.Wait(2);
            Assert.Contains("哎呀！", play.Texts);
            play.Tap("再试一次").Wait(0.3f);
            Assert.True(Game.IsPlaying);
            Assert.Equal(0, ScoreManager.Instance!.Score);
            // A few old pieces may still be falling.
            var pieceCount = play.World.FindAll<ymxzTrunkController>().Count;
            Assert.InRange(pieceCount, Trunk.maxNumberOfTrunk, Trunk.maxNumberOfTrunk + 5);
        }
    }

    [Fact]
    public void The_back_key_leads_from_a_run_to_the_first_page()
    {
        play.Tap("开始").Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("树干快跑", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: RollWhenBlocked) { IsOver = () => !Game.IsPlaying, Seconds = 300 };

    void RollWhenBlocked(SimulatedChild child)
    {
        if (Game.trunk.FreeDistance < 1) child.Tap(Anywhere);
    }
}
