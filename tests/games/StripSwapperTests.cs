using Whale.Runners.StripSwapper;

namespace Whale.Tests.Games;

public class StripSwapperTests
{
    /// <summary>Maximum duration of a simulated run, in seconds.</summary>
    const float LongestRun = 400;

    // Distances of the monkey's centre from the centre line of the bridge.
    const float RunningDistance = 0.9f;
    const float JumpDistance = 2.8f;

    readonly Play play = Play.Open(new StripSwapperScene()).Tap("开始");

    kpPlayer Player => play.Get<kpPlayer>();
    Vector2 Position => Player.Node.Position2D;

    [Fact]
    public void A_child_who_looks_ahead_runs_for_minutes_and_blind_taps_soon_hit_a_stone()
    {
        var looking = MeanDuration(Dodge);
        var idle = MeanDuration(_ => { });
        var tappingBlindly = MeanDuration(child => child.TapBlindly());
        var hammering = MeanDuration(child => child.Hammer(Key.Space));
        Assert.InRange(looking, 100, LongestRun + 1);
        Assert.InRange(idle, 3, 20);
        Assert.InRange(tappingBlindly, 3, 20);
        Assert.InRange(hammering, 2, 30);
    }

    /// <summary>Plays several runs and returns their mean duration in seconds.</summary>
    float MeanDuration(Action<SimulatedChild> act)
    {
        const int runs = 6;
        var totalSeconds = 0f;
        for (var run = 0; run < runs; run++)
        {
            var child = new SimulatedChild(play, seed: run);
            totalSeconds += child.Play(LongestRun, () => act(child), until: () => Player.figure.HasFallen);
            if (!Player.figure.HasFallen) play.Tap(Key.Escape); // ends the run and opens the result page
            play.Wait(2).Tap("再试一次");
        }
        return totalSeconds / runs;
    }

    [Fact]
    public void The_runner_switches_only_to_the_other_side_and_jumps_away_from_the_bridge()
    {
        play.Wait(1);
        AssertSwapAndJump(swapKey: Key.Down, oppositeKey: Key.Up, newSide: -1);
        AssertSwapAndJump(swapKey: Key.Up, oppositeKey: Key.Down, newSide: 1);

        // The side is 1 above the bridge, and -1 below it.
        void AssertSwapAndJump(Key swapKey, Key oppositeKey, int newSide)
        {
            var oldSide = -newSide;
            Assert.Equal(RunningDistance * oldSide, Position.Y, 0.05f);
            play.Tap(oppositeKey);
            Assert.Equal(RunningDistance * oldSide, Position.Y, 0.05f);

            play.Tap(swapKey).Wait(0.2f);
            Assert.Equal(RunningDistance * newSide, Position.Y, 0.05f);

            play.Tap(Key.Space).Wait(0.4f);
            Assert.Equal(JumpDistance * newSide, Position.Y, 0.2f);
            // In the air, the monkey can't change sides.
            play.Tap(oppositeKey).Wait(0.5f);
            Assert.Equal(RunningDistance * newSide, Position.Y, 0.05f);
        }
    }

    [Fact]
    public void Each_second_scores_one_point_and_each_coin_ten()
    {
        // Time on other pages must not count.
        play.Tap(Key.Escape).Frames(2); // ends the run
        play.Tap(Key.Escape).Wait(5); // leads to the start page
        play.Tap("开始");
        var start = play.World.Time.Now;
        Assert.Contains("分数: 0", play.Texts);
        play.Wait(2.2f);
        Assert.Contains("分数: 2", play.Texts);

        play.Until(() => Player.figure.HasFallen);
        var seconds = (int)(play.World.Time.Now - start);
        play.Wait(2);
        var score = play.Get<kpGameManager>().score;
        Assert.Contains($"YOUR SCORE: {score}", play.Texts);
        var coinPoints = score - seconds;
        var areFullTens = coinPoints > 0 && coinPoints % 10 == 0;
        Assert.True(areFullTens, $"The score is {score} after {seconds} seconds.");

        play.Tap("再试一次");
        Assert.Contains("分数: 0", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play, Act: Dodge) { IsOver = () => Player.figure.HasFallen, Seconds = LongestRun };

    /// <summary>Jumps over a stone that blocks both sides of the bridge. Switches sides to avoid a stone that blocks only one.</summary>
    void Dodge(SimulatedChild child)
    {
        // The monkey is in danger until it is this far past a stone.
        const float safeDistance = 2;
        const float swapDistance = 6;
        const float secondsBeforeStone = 0.45f;
        var speed = MathF.Max(1, Player.Node.Get<Body2D>()!.Velocity.X);
        var takeOffDistance = MathF.Max(2, secondsBeforeStone * speed);

        // Each stone's distance ahead of the monkey by the time the child reacts, and its height above the bridge.
        var reactionX = Position.X + speed * child.Reaction;
        var stonePositions = play.Tagged("Obstacle").Select(stone => stone.Position2D - new Vector2(reactionX, 0));
        // There is always a stone ahead, because the game moves the passed ones there.
        var nextStone = stonePositions.Where(stone => stone.X > -safeDistance).MinBy(stone => stone.X);

        var blocksBothSides = MathF.Abs(nextStone.Y) < 0.3f;
        if (blocksBothSides)
        {
            if (nextStone.X < takeOffDistance) child.Tap(Key.Space);
            return;
        }
        var isBelow = Position.Y < 0;
        var isStoneBelow = nextStone.Y < 0;
        var isOnSameSide = isStoneBelow == isBelow;
        if (isOnSameSide && nextStone.X < swapDistance) child.Tap(isBelow ? Key.Up : Key.Down);
    }
}
