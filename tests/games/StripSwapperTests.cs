using Whale.Runners.StripSwapper;

namespace Whale.Tests.Games;

public class StripSwapperTests
{
    const float LongestRun = 400;

    readonly Play play = Play.Open(new StripSwapperScene()).Tap("开始");

    kpPlayer Player => play.Get<kpPlayer>();
    Vector2 Position => Player.Node.Position2D;

    internal GameTrial GameTrial => new(play, Dodge) { IsOver = () => Player.figure.HasFallen, Seconds = LongestRun };

    [Fact]
    public void A_child_who_looks_ahead_runs_for_minutes_and_blind_taps_soon_hit_a_stone()
    {
        Assert.InRange(PlayRuns(Dodge), 100, LongestRun + 1);
        Assert.InRange(PlayRuns(_ => { }), 3, 20);
        Assert.InRange(PlayRuns(child => child.TapBlindly()), 3, 20);
        Assert.InRange(PlayRuns(child => child.Hammer(Key.Space)), 2, 30);
    }

    [Fact]
    public void The_runner_switches_only_to_the_other_side_and_jumps_away_from_the_strip()
    {
        play.Wait(1);
        foreach (var (swap, other, side) in new[] { (Key.Down, Key.Up, -1), (Key.Up, Key.Down, 1) })
        {
            Assert.Equal(-0.9f * side, Position.Y, 0.05f);
            play.Tap(other);
            Assert.Equal(-0.9f * side, Position.Y, 0.05f);
            play.Tap(swap).Wait(0.2f);
            Assert.Equal(0.9f * side, Position.Y, 0.05f);
            play.Tap(Key.Space).Wait(0.4f);
            Assert.Equal(2.8f * side, Position.Y, 0.2f);
            play.Tap(swap == Key.Up ? Key.Down : Key.Up).Wait(0.5f);
            Assert.Equal(0.9f * side, Position.Y, 0.05f);
        }
    }

    [Fact]
    public void Each_second_scores_one_point_and_each_coin_ten()
    {
        play.Tap(Key.Escape).Frames(2).Tap(Key.Escape).Wait(5).Tap("开始");
        var begin = play.World.Time.Now;
        Assert.Contains("分数: 0", play.Texts);
        play.Wait(2.2f);
        Assert.Contains("分数: 2", play.Texts);
        play.Until(() => Player.figure.HasFallen);
        var seconds = (int)(play.World.Time.Now - begin);
        play.Wait(2);
        var score = play.Get<kpGameManager>().score;
        Assert.Contains($"YOUR SCORE: {score}", play.Texts);
        Assert.True(score > seconds && (score - seconds) % 10 == 0, $"The score is {score} after {seconds} seconds.");
        play.Tap("再试一次");
        Assert.Contains("分数: 0", play.Texts);
    }

    /// <summary>Jumps over a stone that blocks both sides of the strip. Switches sides to avoid a stone that blocks only one.</summary>
    void Dodge(SimulatedChild child)
    {
        const float past = 2, sight = 6;
        var (isBelow, speed) = (Position.Y < 0, MathF.Max(1, Player.Node.Get<Body2D>()!.Velocity.X));
        var here = Position.X + speed * child.Reaction;
        var next = play.Tagged("Obstacle").Select(stone => stone.Position2D - new Vector2(here, 0)).Where(stone => stone.X > -past).MinBy(stone => stone.X);
        if (MathF.Abs(next.Y) < 0.3f && next.X < MathF.Max(2, 0.45f * speed)) child.Tap(Key.Space);
        else if (MathF.Abs(next.Y) >= 0.3f && next.Y < 0 == isBelow && next.X < sight) child.Tap(isBelow ? Key.Up : Key.Down);
    }

    float PlayRuns(Action<SimulatedChild> want)
    {
        const int runs = 6;
        var seconds = 0f;
        for (var run = 0; run < runs; run++)
        {
            var child = new SimulatedChild(play, seed: run);
            seconds += child.Play(LongestRun, () => want(child), until: () => Player.figure.HasFallen) / runs;
            if (!Player.figure.HasFallen) play.Tap(Key.Escape);
            play.Wait(2).Tap("再试一次");
        }
        return seconds;
    }
}
