using Whale.Characters;
using Whale.Runners.TrunkRunner;
using Whale.Tests.BlindPlayers;

namespace Whale.Tests.Games;

public class TrunkRunnerTests
{
    /// <summary>A position without a button. A tap anywhere rolls the trunk.</summary>
    static readonly Vector2 Anywhere = new(1200, 300);

    // Directions, as seen by the child.
    static readonly Vector3 Top = Vector3.UnitY;
    static readonly Vector3 Front = -Vector3.UnitZ;
    static readonly Vector3 Back = Vector3.UnitZ;

    readonly Play play = Play.Open(new TrunkRunnerScene());

    ymxzGameManager Game => play.Get<ymxzGameManager>();

    [Fact]
    public void A_child_who_waits_for_a_branch_runs_much_longer_than_blind_taps()
    {
        var looking = MeanDuration(isLooking: true);
        var tappingBlindly = MeanDuration(isLooking: false);
        Assert.True(looking > 60, $"A child who looks ran for only {looking} s.");
        Assert.InRange(tappingBlindly, 7, 30);
        Assert.True(looking > tappingBlindly * 3, $"A child who looks ran for {looking} s, and one who taps blindly {tappingBlindly}.");
    }

    /// <summary>Returns the mean duration of many runs in seconds, because chance decides a single one.</summary>
    static float MeanDuration(bool isLooking)
    {
        var durations = new List<float>();
        for (var seed = 1; seed <= 20; seed++)
        {
            // Each instance of this class opens a game of its own.
            var tests = Play.WithSeed(seed, () => new TrunkRunnerTests());
            durations.Add(tests.PlayRun(isLooking));
        }
        return durations.Average();
    }

    /// <summary>Plays a run of at most two minutes and returns its duration in seconds.</summary>
    float PlayRun(bool isLooking)
    {
        Game.Play();
        var child = new SimulatedChild(play);
        return child.Play(120, Act, until: () => !Game.IsPlaying);

        void Act()
        {
            if (isLooking) RollWhenBlocked(child);
            else child.TapBlindly();
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    public void If_the_child_taps_long_before_an_upright_branch_no_other_one_hits_the_runner(int seed)
    {
        const float visibleDistance = 9;
        // This instance of the class opens a game with its own seed.
        var tests = Play.WithSeed(seed, () => new TrunkRunnerTests());
        var game = tests.Game;
        game.Play();
        var child = new SimulatedChild(tests.play);
        child.Play(90, TapEarly, until: () => !game.IsPlaying);
        Assert.True(game.IsPlaying);

        void TapEarly()
        {
            if (game.trunk.FreeDistance < visibleDistance) child.Tap(Anywhere);
        }
    }

    [Fact]
    public void Rolling_the_trunk_in_a_steady_rhythm_soon_fails() =>
        BlindPlayerList.PlayAndAssertChildWins(game: "TrunkRunner", againstBlindPlayer: "the middle every 2 s");

    [Fact]
    public void A_piece_of_the_trunk_has_at_most_three_branches()
    {
        int[] trunkAngles = [0, 90, 180, 270];
        var branchCounts = new HashSet<int>();
        for (var x = 0; x < 6000; x += 30)
        {
            Game.trunk.BreakOffX = x; // New pieces appear at the far end when old ones break off.
            play.Frames(1);
            foreach (var piece in play.World.FindAll<ymxzTrunkController>())
            {
                var branchCount = trunkAngles.Count(angle => piece.HasBranchOnTop(angle, maxDeviation: 1));
                branchCounts.Add(branchCount);
            }
        }
        Assert.Equal([0, 1, 2, 3], branchCounts.Order());
    }

    [Fact]
    public void A_tap_rolls_the_trunk_by_a_quarter_and_a_second_one_meanwhile_has_no_effect()
    {
        play.Tap("开始").Wait(1);
        play.Tap(Anywhere).Tap(Anywhere).Wait(0.3f);
        Assert.False(play.Get<Trunk>().IsRolling);
        Assert.Equal(Back, DirectionOf(Top));
        Assert.Equal(Top, DirectionOf(Front));
    }

    [Fact]
    public void The_arrow_shows_in_which_direction_a_tap_rolls_the_trunk()
    {
        play.Tap("开始").Wait(0.5f);
        Assert.Equal(1, ArrowScale());
        play.Tap(Anywhere).Wait(0.3f);
        Assert.Equal(Top, DirectionOf(Front));

        // The next second adds the twentieth point, which changes the direction.
        ScoreManager.Instance!.AddScore(19);
        play.Wait(1);
        Assert.Equal(-1, ArrowScale());
        // The trunk rolls back to its initial rotation.
        play.Tap(Anywhere).Wait(0.3f);
        Assert.Equal(Front, DirectionOf(Front));

        // The arrow is mirrored by a negative scale.
        float ArrowScale() => Game.rollButton.Node.GetInChildren<Picture>()!.Node.LocalScale.Y;
    }

    /// <summary>Returns where a side of the trunk is now.</summary>
    /// <param name="initialDirection">Direction in which this side pointed before the trunk rolled.</param>
    Vector3 DirectionOf(Vector3 initialDirection)
    {
        var direction = Vector3.Transform(initialDirection, play.Get<Trunk>().Node.Rotation);
        return new(Round(direction.X), Round(direction.Y), Round(direction.Z));

        static float Round(float value) => MathF.Round(value, digits: 3);
    }

    [Fact]
    public void A_run_after_a_fall_starts_afresh()
    {
        play.Tap("开始");
        for (var run = 0; run < 3; run++)
        {
            play.Until(() => !Game.IsPlaying, act: () => play.Tap(Anywhere).Wait(0.5f));
            play.Wait(2);
            play.Tap("再试一次").Wait(0.3f);
            Assert.True(Game.IsPlaying);
            Assert.Equal(0, ScoreManager.Instance!.Score);
            // A few old pieces may still be falling.
            var usualCount = play.Get<Trunk>().maxNumberOfTrunk;
            var pieceCount = play.World.FindAll<ymxzTrunkController>().Count;
            Assert.InRange(pieceCount, usualCount, usualCount + 5);
        }
    }

    [Fact]
    public void The_back_key_leads_from_a_run_to_its_result_and_then_to_the_first_page()
    {
        play.Tap("开始").Wait(0.5f);
        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("再试一次", play.Texts);
        var carrier = play.Get<ymxzParentPlayerController>().Node;
        var position = carrier.Position;
        play.Wait(0.5f);
        Assert.Equal(position, carrier.Position);

        play.Tap(Key.Escape).Wait(0.5f);
        Assert.Contains("树干快跑", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始"), Act: RollWhenBlocked)
    {
        IsOver = () => !Game.IsPlaying,
        Seconds = 300,
    };

    void RollWhenBlocked(SimulatedChild child)
    {
        if (Game.trunk.FreeDistance < 1) child.Tap(Anywhere);
    }
}
