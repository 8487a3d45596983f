using Whale.Runners.TortoiseHare;

namespace Whale.Tests.Games;

public class TortoiseHareTests
{
    /// <summary>Horizontal position of the hare at the start of a race.</summary>
    const float HareStartX = -4;

    readonly Play play = Play.Open(new TortoiseHareScene());

    /// <summary>Vertical positions of the lanes, from bottom to top.</summary>
    static IReadOnlyList<float> Lanes => TrScreenAdapter.AdaptedLanePositions;

    TrTurtle Turtle => play.Get<TrTurtle>();
    TrRabbit Rabbit => play.Get<TrRabbit>();
    List<TrObstacle> Obstacles => play.World.FindAll<TrObstacle>();
    bool IsPlaying => play.Get<TrGameManager>().IsPlaying;

    [Fact]
    public void The_tortoise_runs_several_times_as_long_if_the_child_looks_ahead()
    {
        var looking = MeanDuration(isLooking: true);
        var waiting = MeanDuration(isLooking: false);
        Assert.InRange(looking, 50, 300);
        Assert.InRange(waiting, 1, 20);
    }

    /// <summary>Returns the mean duration of five races in seconds.</summary>
    static float MeanDuration(bool isLooking)
    {
        const int races = 5;
        var totalSeconds = 0f;
        for (var seed = 0; seed < races; seed++)
        {
            // Each instance of this class opens a game of its own.
            var trial = Play.WithSeed(seed, () => new TortoiseHareTests().StartTrial());
            var child = new SimulatedChild(trial.Play);
            totalSeconds += trial.Run(child, decide: () =>
            {
                if (isLooking) trial.Act(child);
            });
        }
        return totalSeconds / races;
    }

    [Fact]
    public void A_child_who_takes_the_free_lane_avoids_every_obstacle_for_minutes()
    {
        const int looks = 720; // for 144 seconds
        var player = new TortoiseHarePlayer(play);
        Begin("右眼");
        for (var look = 0; look < looks; look++)
        {
            // An obstacle can still hit the tortoise if it is slightly behind the tortoise's middle.
            if (player.KeyToFreeLane(passedX: -1.2f) is { } key) play.Tap(key);
            play.Wait(0.2f);
        }
        Assert.True(IsPlaying);
        Assert.Equal(HareStartX, Rabbit.Node.Position.X);

        const string scoreLabel = "Score: ";
        var scoreText = play.Texts.First(text => text.StartsWith(scoreLabel));
        var score = int.Parse(scoreText[scoreLabel.Length..]);
        Assert.True(score > 50);
    }

    void Begin(string eye) => play.Tap(eye).Tap("开始");

    [Fact]
    public void The_hare_catches_the_tortoise_after_two_hits_and_the_next_race_starts_afresh()
    {
        Begin("左眼");
        for (var race = 0; race < 2; race++)
        {
            HitTortoise();
            play.Wait(1);
            Assert.Equal(HareStartX / 2, Rabbit.Node.Position.X, 0.01f);
            Assert.Contains("我要追上你了！", play.Texts);

            // The race ends when the hare arrives, half a second after the second hit.
            HitTortoise();
            Assert.True(IsPlaying);
            play.Wait(0.6f);
            Assert.False(IsPlaying);
            play.Wait(1.6f);
            Assert.Contains("兔子追上来了！", play.Texts);

            play.Tap("再玩一次");
            Assert.DoesNotContain("我要追上你了！", play.Texts);
            Assert.Equal(HareStartX, Rabbit.Node.Position.X, 0.1f);
        }
    }

    /// <summary>Puts an obstacle directly in front of the tortoise.</summary>
    void HitTortoise()
    {
        play.Until(() => Obstacles.Exists(IsAhead));
        var obstacle = Obstacles.Find(IsAhead)!;
        obstacle.Node.Position2D = Turtle.Node.Position2D + new Vector2(0.5f, 0);
        play.Frames(3);

        static bool IsAhead(TrObstacle obstacle) => obstacle.Node.Position.X > 2;
    }

    [Fact]
    public void The_first_obstacles_leave_time_to_understand_them()
    {
        const int pairsOfObstacles = 2;
        const float rightEdgeX = 9; // of the screen
        const float tortoiseFrontX = 1;
        Begin("左眼");
        for (var pair = 0; pair < pairsOfObstacles; pair++)
        {
            play.Until(() => Obstacles.Exists(obstacle => obstacle.Node.Position.X > rightEdgeX));
            var appearance = play.World.Time.Now;
            var newest = Obstacles.MaxBy(obstacle => obstacle.Node.Position.X)!;
            play.Until(() => newest.Node.Position.X < tortoiseFrontX);
            var secondsToReact = play.World.Time.Now - appearance;
            Assert.InRange(secondsToReact, 2.5f, 4);
        }
    }

    [Fact]
    public void A_tap_on_another_lane_moves_the_tortoise_there()
    {
        Begin("左眼");
        int[] lanes = [2, 2, 1, 0]; // The second tap is on the tortoise's own lane, so the tortoise stays there.
        foreach (var lane in lanes)
        {
            TapInWorld(new(3, Lanes[lane], 0));
            Assert.Equal(lane, Turtle.currentLane);
        }
    }

    void TapInWorld(Vector3 position) => play.Tap(play.World.Viewport.WorldToScreen(position));

    [Fact]
    public void The_guide_hand_taps_the_free_lane_until_the_tortoise_is_there()
    {
        Begin("左眼");
        var goal = Turtle.freeLaneMarker.Node;
        play.Until(() => goal.IsActiveInTree);
        var goalPosition = goal.Position;
        Assert.DoesNotContain(Obstacles, obstacle => obstacle.Node.Position.X > 2 && obstacle.Node.Position.Y == goalPosition.Y);

        var wrongLaneY = Lanes.First(laneY => laneY != goalPosition.Y && laneY != Turtle.Node.Position.Y);
        TapInWorld(goalPosition with { Y = wrongLaneY });
        Assert.Equal(goalPosition, goal.Position);
        Assert.True(goal.IsActiveInTree);

        TapInWorld(goalPosition);
        Assert.Equal(goalPosition, Turtle.Node.Position);
        Assert.False(goal.IsActiveInTree);
    }

    [Fact]
    public void A_passed_obstacle_scores_one_point_and_is_harmless()
    {
        Begin("左眼");
        play.Until(() => play.World.Find<TrObstacle>());
        // Only obstacles in the two upper lanes give points.
        var passedObstacle = Obstacles.First(obstacle => obstacle.Node.Position.Y > 0).Node;
        var otherObstacles = Obstacles.FindAll(obstacle => obstacle.Node != passedObstacle);
        foreach (var obstacle in otherObstacles) obstacle.Node.Position2D = new(12, -2); // far ahead in the bottom lane

        // The obstacle in the lane above has just passed the tortoise, which now jumps into it.
        const int topLane = 2;
        passedObstacle.Position2D = new(-0.1f, Lanes[topLane]);
        play.Frames(2);
        play.Tap(Key.Up).Frames(5);
        Assert.Contains("Score: 1", play.Texts);
        Assert.DoesNotContain("我要追上你了！", play.Texts);
        // Only the eye that is being trained may see the "+1".
        Assert.Equal(Eye.Left, play.Get("+1").Get<Label>()!.Eye);
    }

    [Fact]
    public void The_tortoise_flickers_except_for_two_seconds_after_a_hit()
    {
        Begin("左眼");
        Assert.Equal(0.5f, BrightFraction(), 0.1f);
        HitTortoise();
        // A cross marks the player's tortoise as hit.
        Assert.Equal(Turtle.picture, play.Get<Verdict>().Target.Get<Picture>());
        Assert.Equal(1, BrightFraction());

        // Returns the fraction of the next second in which the tortoise has its full brightness.
        float BrightFraction()
        {
            const int frames = 60;
            var brightFrames = 0;
            for (var frame = 0; frame < frames; frame++)
            {
                play.Frames(1);
                if (Turtle.picture.Tint == Theme.White) brightFrames++;
            }
            return (float)brightFrames / frames;
        }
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
        play.Until(() => Turtle.freeLaneMarker.Node.IsActiveInTree && Turtle.picture.Tint == Theme.White);
        play.World.Time.Scale = 0; // Nothing may move between two screenshots.
        var pictures = play.World.FindAll<Picture>().FindAll(picture => !IsPartOfUI(picture));
        // The other four pictures are the hare, the tortoise, its arrow, and the pale tortoise that marks the recommended lane.
        Assert.Equal(Obstacles.Count + 4, pictures.Count);

        var difference = DifferenceWithout(pictures);
        var (red, green, blue) = (difference.X, difference.Y, difference.Z);
        // Through the glasses, the left eye sees only blue, and the right eye only red.
        var isLeft = eye == "左眼";
        var seenDifference = isLeft ? blue : red;
        var unseenDifference = isLeft ? red : blue;
        // Red is dimmed to look as bright as blue.
        var fullBrightness = isLeft ? Color.BalancedWhite.B : Color.BalancedWhite.R;
        Assert.True(seenDifference > 0.6f * fullBrightness, $"The trained eye hardly sees the race, because the largest colour difference is {difference}.");
        Assert.Equal(0, unseenDifference);
        Assert.Equal(0, green);

        static bool IsPartOfUI(Picture picture) => picture.Node.GetInParents<Canvas>() != null;
    }

    /// <summary>Returns how much the screen changes when the pictures disappear: the largest difference of red, green and blue.</summary>
    Vector3 DifferenceWithout(List<Picture> pictures)
    {
        // Between the two screenshots, no other test may repaint pictures that both tests use.
        lock (Display.WindowLock)
        {
            var with = play.Screenshot();
            foreach (var picture in pictures) picture.IsEnabled = false;
            var without = play.Screenshot();
            return LargestDifference(with, without);
        }
    }

    static Vector3 LargestDifference(Screenshot one, Screenshot other)
    {
        const int pixelStep = 3; // checking every pixel would take too long
        var largestDifference = Vector3.Zero;
        for (var x = 0; x < one.Width; x += pixelStep)
        {
            for (var y = 0; y < one.Height; y += pixelStep)
            {
                var difference = ToVector(one[x, y]) - ToVector(other[x, y]);
                largestDifference = Vector3.Max(largestDifference, Vector3.Abs(difference));
            }
        }
        return largestDifference;

        static Vector3 ToVector(Color color) => new(color.R, color.G, color.B);
    }

    [Fact]
    public void The_back_key_ends_the_race_and_then_leads_back_page_by_page()
    {
        Begin("左眼");
        play.Tap(Key.Escape);
        Assert.False(IsPlaying);
        Assert.Contains("比赛结束", play.Texts);
        play.Tap(Key.Escape).Wait(0.5f); // to the start page
        play.Tap(Key.Escape);
        Assert.Contains("右眼", play.Texts);
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        Begin("右眼");
        return new(play, Act: new TortoiseHarePlayer(play).TakeFreeLane) { IsOver = () => !IsPlaying, Seconds = 300 };
    }
}
