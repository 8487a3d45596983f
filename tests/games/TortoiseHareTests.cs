using Whale.Runners.TortoiseHare;

namespace Whale.Tests.Games;

public class TortoiseHareTests
{
    readonly Play play = Play.Open(new TortoiseHareScene());

    TrTurtle Turtle => play.Get<TrTurtle>();
    TrRabbit Rabbit => play.Get<TrRabbit>();
    bool IsPlaying => play.Get<TrGameManager>().IsPlaying;

    internal GameTrial GameTrial => new(play.Tap("右眼").Tap("开始"), TakeFreeLane) { IsOver = () => !IsPlaying, Seconds = 300 };

    [Fact]
    public void The_tortoise_runs_several_times_as_long_if_the_child_looks_ahead()
    {
        Assert.InRange(Run(isLooking: true), 50, 300);
        Assert.InRange(Run(isLooking: false), 1, 20);

        static float Run(bool isLooking) => Enumerable.Range(0, 5).Average(seed =>
        {
            var trial = Play.WithSeed(seed, () => new TortoiseHareTests().GameTrial);
            var child = new SimulatedChild(trial.Play);
            return trial.Run(child, () =>
            {
                if (isLooking) trial.Act(child);
            });
        });
    }

    [Fact]
    public void A_child_who_takes_the_free_lane_avoids_every_obstacle_for_minutes()
    {
        Begin("右眼");
        for (var i = 0; i < 60 * 12; i++)
        {
            var ahead = play.World.FindAll<TrObstacle>().Select(obstacle => obstacle.Node.Position2D).Where(position => position.X > -1.2f).ToList();
            var next = ahead.Where(position => position.X < ahead.Min(other => other.X) + 0.5f).Select(position => position.Y).ToList();
            var lane = Enumerable.Range(0, 3).First(lane => !next.Contains(TrScreenAdapter.AdaptedLanePositions[lane]));
            if (lane != Turtle.currentLane) play.Tap(lane > Turtle.currentLane ? Key.Up : Key.Down);
            play.Wait(0.2f);
        }
        Assert.True(IsPlaying);
        Assert.Equal(-4, Rabbit.Node.Position.X);
        Assert.Contains(play.Texts, text => text.StartsWith("Score: ") && int.Parse(text[7..]) > 50);
    }

    [Fact]
    public void The_hare_catches_the_tortoise_after_two_hits_and_the_next_race_starts_afresh()
    {
        Begin("左眼");
        for (var race = 0; race < 2; race++)
        {
            Hit();
            play.Wait(1);
            Assert.Equal(-2, Rabbit.Node.Position.X, 0.01f);
            Assert.Contains("我要追上你了！", play.Texts);
            Hit();
            Assert.True(IsPlaying);
            play.Wait(0.6f);
            Assert.False(IsPlaying);
            play.Wait(1.6f);
            Assert.Contains("兔子追上来了！", play.Texts);
            play.Tap("再玩一次");
            Assert.DoesNotContain("我要追上你了！", play.Texts);
            Assert.Equal(-4, Rabbit.Node.Position.X, 0.1f);
        }
    }

    [Fact]
    public void The_first_obstacles_leave_time_to_understand_them()
    {
        Begin("左眼");
        for (var pair = 0; pair < 2; pair++)
        {
            play.Until(() => play.World.FindAll<TrObstacle>().Exists(obstacle => obstacle.Node.Position.X > 9));
            var (next, seen) = (play.World.FindAll<TrObstacle>().MaxBy(obstacle => obstacle.Node.Position.X)!, play.World.Time.Now);
            play.Until(() => next.Node.Position.X < 1);
            Assert.InRange(play.World.Time.Now - seen, 2.5f, 4);
        }
    }

    [Fact]
    public void A_tap_on_another_lane_moves_the_tortoise_there()
    {
        Begin("左眼");
        foreach (var lane in new[] { 2, 2, 1, 0 })
        {
            play.Tap(play.World.Pointer.WorldToScreen(new(3, TrScreenAdapter.AdaptedLanePositions[lane], 0)));
            Assert.Equal(lane, Turtle.currentLane);
        }
    }

    [Fact]
    public void The_guide_hand_taps_the_free_lane_until_the_tortoise_is_there()
    {
        Begin("左眼");
        play.Until(() => Turtle.goal.Node.IsActiveInTree);
        var position = Turtle.goal.Node.Position;
        Assert.DoesNotContain(play.World.FindAll<TrObstacle>(), obstacle => obstacle.Node.Position.X > 2 && obstacle.Node.Position.Y == position.Y);
        var other = TrScreenAdapter.AdaptedLanePositions.First(lane => lane != position.Y && lane != Turtle.Node.Position.Y);
        play.Tap(play.World.Pointer.WorldToScreen(position with { Y = other }));
        Assert.Equal((position, true), (Turtle.goal.Node.Position, Turtle.goal.Node.IsActiveInTree));
        play.Tap(play.World.Pointer.WorldToScreen(position));
        Assert.Equal((position, false), (Turtle.Node.Position, Turtle.goal.Node.IsActiveInTree));
    }

    [Fact]
    public void A_passed_obstacle_scores_one_point_and_is_harmless()
    {
        Begin("左眼");
        play.Until(() => play.World.Find<TrObstacle>());
        var obstacle = play.World.FindAll<TrObstacle>().First(item => item.Node.Position.Y > 0).Node;
        foreach (var other in play.World.FindAll<TrObstacle>())
            if (other.Node != obstacle) other.Node.Position2D = new(12, -2);
        obstacle.Position2D = new(-0.1f, TrScreenAdapter.AdaptedLanePositions[2]);
        play.Frames(2);
        play.Tap(Key.Up).Frames(5);
        Assert.Contains("Score: 1", play.Texts);
        // Only the eye that is being trained may see the "+1".
        Assert.Equal(Eye.Left, play.Get("+1").Get<Label>()!.Eye);
        Assert.DoesNotContain("我要追上你了！", play.Texts);
    }

    [Fact]
    public void The_tortoise_flickers_except_for_two_seconds_after_a_hit()
    {
        Begin("左眼");
        Assert.Equal(0.5f, ShareSeen(), 0.1f);
        Hit();
        // A cross marks the player's tortoise as hit.
        Assert.Equal(Turtle.picture, play.Get<Verdict>().Target.Get<Picture>());
        Assert.Equal(1, ShareSeen());

        float ShareSeen() => Enumerable.Range(0, 60).Count(_ => play.Frames(1) == play && Turtle.picture.Tint == Theme.White) / 60f;
    }

    /// <summary>
    /// Compares screenshots with and without the objects of the race. They may differ in only one colour channel: red or blue.
    /// </summary>
    [Theory]
    [InlineData("左眼")]
    [InlineData("右眼")]
    public void The_other_eye_sees_nothing_of_the_race(string eye)
    {
        Begin(eye);
        play.Until(() => play.World.Find<TrObstacle>()).Wait(2);
        play.Until(() => Turtle.goal.Node.IsActiveInTree && Turtle.picture.Tint == Theme.White);
        play.World.Time.Scale = 0;
        var pictures = play.World.FindAll<Picture>().Where(picture => picture.Node.GetInParents<Canvas>() is null).ToList();
        // The other four pictures are the hare, the tortoise, its arrow, and the pale tortoise that marks the recommended lane.
        Assert.Equal(play.World.FindAll<TrObstacle>().Count + 4, pictures.Count);
        Screenshot with, without;
        lock (Display.WindowLock)
        {
            with = play.Screenshot();
            foreach (var picture in pictures) picture.IsEnabled = false;
            without = play.Screenshot();
        }

        var most = Vector3.Zero;
        for (var x = 0; x < with.Width; x += 3)
            for (var y = 0; y < with.Height; y += 3)
            {
                var (first, other) = (with[x, y], without[x, y]);
                most = Vector3.Max(most, Vector3.Abs(new(first.R - other.R, first.G - other.G, first.B - other.B)));
            }
        var (seen, unseen) = eye == "左眼" ? (most.Z, most.X) : (most.X, most.Z);
        Assert.True(seen > 0.6f, $"The trained eye hardly sees the race, because the largest colour difference is {most}.");
        Assert.Equal((0, 0), (unseen, most.Y));
    }

    [Fact]
    public void The_back_key_ends_the_race_and_then_leads_to_the_choice_of_the_eye()
    {
        Begin("左眼");
        play.Tap(Key.Escape);
        Assert.False(IsPlaying);
        Assert.Contains("比赛结束", play.Texts);
        play.Tap(Key.Escape).Wait(0.5f).Tap(Key.Escape).Get("右眼");
    }

    void TakeFreeLane(SimulatedChild child)
    {
        if (child.IsBusy) return;
        var ahead = play.World.FindAll<TrObstacle>().Select(obstacle => obstacle.Node.Position2D).Where(position => position.X > 0).ToList();
        var next = ahead.FindAll(position => position.X < ahead.Min(other => other.X) + 0.5f);
        var lanes = TrScreenAdapter.AdaptedLanePositions;
        var free = Enumerable.Range(0, lanes.Count).First(lane => next.TrueForAll(position => position.Y != lanes[lane]));
        if (free != Turtle.currentLane) child.Tap(free > Turtle.currentLane ? Key.Up : Key.Down);
    }

    void Begin(string eye) => play.Tap(eye).Tap("开始");

    /// <summary>Puts an obstacle directly in front of the tortoise.</summary>
    void Hit()
    {
        play.Until(() => play.World.FindAll<TrObstacle>().Any(obstacle => obstacle.Node.Position.X > 2));
        play.World.FindAll<TrObstacle>().First(obstacle => obstacle.Node.Position.X > 2).Node.Position2D = Turtle.Node.Position2D + new Vector2(0.5f, 0);
        play.Frames(3);
    }
}
