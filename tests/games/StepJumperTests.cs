using Whale.Runners.StepJumper;

namespace Whale.Tests.Games;

public class StepJumperTests
{
    readonly Play play = Play.Open(new StepJumperScene()).Tap("开始");

    YbGameManager Game => play.Get<YbGameManager>();
    Node Penguin => Game.player.Node;

    /// <summary>Distance from the penguin to the next floe, in steps.</summary>
    int NextGap
    {
        get
        {
            var xAfterOneStep = Penguin.Position2D.X + Game.platformGenerator.stepDistance;
            var isFloeThere = Game.platformGenerator.PlatformAt(xAfterOneStep) != null;
            return isFloeThere ? 1 : 2;
        }
    }

    [Fact]
    public void A_child_who_sees_the_next_gap_hops_on_and_random_hops_soon_fall()
    {
        var dice = new Dice(1);
        var looking = MeanDistance(JumpToNextFloe);
        var hoppingAtRandom = MeanDistance(child => Jump(child, steps: dice.Pick([1, 2])));
        var tappingBlindly = MeanDistance(child => child.TapBlindly());
        Assert.InRange(looking, 100, 500);
        Assert.InRange(hoppingAtRandom, 1, 15);
        Assert.InRange(tappingBlindly, 0, 15);
    }

    /// <summary>Returns the mean distance of several runs, each at most two minutes long.</summary>
    float MeanDistance(Action<SimulatedChild> act)
    {
        const int runs = 5;
        var totalDistance = 0f;
        for (var run = 0; run < runs; run++)
        {
            var child = new SimulatedChild(play, seed: run);
            child.Play(120, () => act(child), until: () => !Game.IsPlaying);
            totalDistance += Penguin.Position2D.X - YbPlayer.startPosition.X;
            Game.Play();
        }
        return totalDistance / runs;
    }

    void JumpToNextFloe(SimulatedChild child) => Jump(child, NextGap);

    void Jump(SimulatedChild child, int steps)
    {
        if (Game.player.IsMoving) return;
        child.Tap(steps == 1 ? Game.oneStepButton : Game.twoStepButton);
    }

    [Fact]
    public void The_first_gap_is_one_step_and_no_three_successive_gaps_are_equal()
    {
        for (var run = 0; run < 20; run++)
        {
            var gaps = GapsBetweenFloes();
            Assert.Equal(1, gaps[0]);
            Assert.All(gaps, gap => Assert.True(gap is 1 or 2));
            for (var i = 2; i < gaps.Count; i++)
            {
                var isThirdEqualGap = gaps[i] == gaps[i - 1] && gaps[i] == gaps[i - 2];
                Assert.False(isThirdEqualGap);
            }
            Game.Play(); // A new run has other gaps.
        }
    }

    /// <summary>Returns the distance from each floe to the next one in steps, beginning where the penguin starts.</summary>
    List<float> GapsBetweenFloes()
    {
        var gaps = new List<float>();
        var previousX = YbPlayer.startPosition.X;
        var floes = Game.platformGenerator.Node.Children.ToList();
        Assert.Equal(previousX, floes[0].Position2D.X);
        foreach (var floe in floes.Skip(1))
        {
            var x = floe.Position2D.X;
            gaps.Add((x - previousX) / Game.platformGenerator.stepDistance);
            previousX = x;
        }
        return gaps;
    }

    [Theory]
    [InlineData(0.2f, 1)] // the second half of a double tap
    [InlineData(0.4f, 2)] // a child who taps in a rhythm, just before the landing
    public void Only_a_tap_just_before_the_landing_starts_the_next_jump(float secondsBetweenTaps, int expectedJumps)
    {
        var gaps = GapsBetweenFloes();
        play.Tap(KeyFor(gaps[0])).Wait(secondsBetweenTaps);
        play.Tap(KeyFor(gaps[1])).Wait(1);
        var distance = Penguin.Position2D.X - YbPlayer.startPosition.X;
        var expectedSteps = gaps.Take(expectedJumps).Sum();
        Assert.Equal(expectedSteps, distance / Game.platformGenerator.stepDistance);

        static Key KeyFor(float gap) => gap == 1 ? Key.Left : Key.Right;
    }

    [Fact]
    public void After_a_slow_double_tap_the_next_tap_doesnt_lead_into_the_water()
    {
        // The second tap also fits, so the penguin jumps twice. Then another jump of the same length would end in the water.
        while (!GapsBetweenFloes().Take(3).SequenceEqual([1, 1, 2])) Game.Play();
        play.Tap(Key.Left).Wait(0.4f).Tap(Key.Left);
        // The child taps for the second gap, because they expected only one jump.
        play.Wait(0.7f).Tap(Key.Left).Wait(1);
        Assert.True(Game.IsPlaying);
        var distance = Penguin.Position2D.X - YbPlayer.startPosition.X;
        Assert.Equal(2, distance / Game.platformGenerator.stepDistance);
    }

    [Theory]
    [InlineData(0.2f)] // The penguin is in the air.
    [InlineData(0.7f)] // The penguin is falling into the water.
    public void Leaving_during_a_jump_or_a_fall_resets_the_next_run(float secondsToEscape)
    {
        const Key oneStepKey = Key.Left;
        while (NextGap == 1) play.Tap(oneStepKey).Wait(1);
        play.Tap(oneStepKey).Wait(secondsToEscape); // too short a jump
        play.Tap(Key.Escape).Wait(3);
        Assert.Equal(YbPlayer.startPosition, Penguin.Position2D);
        Assert.False(Game.IsPlaying);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: JumpToNextFloe, Score: () => Penguin.Position2D.X)
    {
        IsOver = () => !Game.IsPlaying,
    };
}
