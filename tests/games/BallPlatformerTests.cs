using Whale.Jumps.BallPlatformer;

namespace Whale.Tests.Games;

public class BallPlatformerTests
{
    const float Speed = 6, LongestTry = 150;

    readonly Play play = Play.Open(new BallPlatformerScene());
    readonly Dice dice = new(1);
    float lastSaw;

    internal GameTrial GameTrial => new(play.Tap("开始").Wait(1), child => Continue(child, qmptContents.m_Levels[Game.levels.Current - 1]), () => Won) { Seconds = 300 };

    int Won => Enumerable.Range(1, qmptContents.m_Levels.Count).Count(Game.levels.IsWon);
    qmptGameControl Game => play.Get<qmptGameControl>();
    Vector2 Ball => Game.Ball.Node.Position2D;

    public static TheoryData<int> AllLevels => [.. Enumerable.Range(1, qmptContents.m_Levels.Count)];

    [Theory]
    [MemberData(nameof(AllLevels))]
    public void A_child_can_win_each_level_despite_slow_reactions(int number)
    {
        var map = qmptContents.m_Levels[number - 1];
        Game.levels.Play(number);
        var child = new SimulatedChild(play);
        var seconds = 0f;
        while (seconds < LongestTry && !Game.levels.IsWon(number))
        {
            seconds += child.Play(LongestTry - seconds, () => Continue(child, map), until: () => Game.levels.IsWon(number) || IsLost);
            if (IsLost) play.Tap("再试一次");
        }
        Assert.True(Game.levels.IsWon(number), $"The ball stopped at {Ball} instead of reaching the door.");
        Assert.InRange(seconds, 5, LongestTry);
        play.Wait(1.5f).Tap("下一关").Wait(0.5f);
        Assert.Contains($"Level {number % qmptContents.m_Levels.Count + 1}", play.Texts);
    }

    [Fact]
    public void The_mouse_alone_is_enough_to_jump_over_gaps()
    {
        var map = qmptContents.m_Levels[1];
        Game.levels.Play(2);
        play.Frames(1).Down(new Vector2(1200, 700));
        for (var frame = 0; frame < 600 && !Game.levels.IsWon(2); frame++)
        {
            var position = Ball + new Vector2(map.Width, map.Height) / 2;
            var isEdge = map[(int)(position.X + 0.9f), (int)position.Y - 1] == '.' || map[(int)(position.X + 1.2f), (int)position.Y] == Level.Soil;
            play.MoveTo(play.World.Pointer.ScreenPositionOf(Game.Ball.Node) + new Vector2(250, isEdge ? 400 : 0));
        }
        Assert.True(Game.levels.IsWon(2), $"The ball stopped at {Ball} instead of reaching the door.");
    }

    [Fact]
    public void Two_fingers_can_roll_and_jump_at_the_same_time()
    {
        Game.levels.Play(1);
        play.Wait(1).Touch(1, Game.rightButton).Wait(0.3f);
        var start = Ball;
        play.Touch(2, Game.jumpButton).Lift(2).Wait(0.25f);
        Assert.True(Ball.X > start.X + 0.5f && Ball.Y > start.Y + 0.5f, $"The ball should roll right and jump, but moved from {start} to {Ball}.");
    }

    [Fact]
    public void A_thumb_that_slides_off_a_button_doesnt_pull_the_ball_back()
    {
        Game.levels.Play(1);
        play.Wait(1).Touch(1, Game.rightButton).Wait(1).Touch(1, play.World.Pointer.ScreenPositionOf(Game.rightButton.Node) + new Vector2(0, 200));
        var start = Ball.X;
        play.Wait(1);
        Assert.True(Ball.X >= start, $"The ball rolled back from {start} to {Ball.X}.");
    }

    [Theory]
    [InlineData(0.1f, 4, 0.5f, 0)]
    [InlineData(0.25f, 0.3f, 0.5f, 0)]
    [InlineData(0.5f, 0.5f, 0.5f, 0)]
    [InlineData(6, 1, 0.5f, 0)]
    [InlineData(6, 1, 5, -150)]
    public void A_child_who_presses_where_the_guide_hand_does_reaches_the_first_step(float press, float pause, float late, float below)
    {
        Game.levels.Play(1);
        play.Wait(late);
        var hand = play.Get("Hand");
        for (var seconds = 0f; seconds < 6 && hand; seconds += press + pause)
        {
            play.Down(play.World.Pointer.ScreenPositionOf(hand) + new Vector2(0, below)).Wait(press).Up();
            play.Wait(pause);
        }
        Assert.False(hand, $"The ball stopped at {Ball} instead of reaching the first step.");
    }

    [Fact]
    public void A_tap_beyond_the_water_makes_the_ball_jump_over_it()
    {
        Game.levels.Play(2);
        play.Wait(0.5f);
        for (var i = 0; i < 4 && Game.IsPlaying; i++)
        {
            play.Down(play.World.Pointer.ScreenPositionOf(Game.Ball.Node) + new Vector2(500, 0)).Wait(0.1f).Up();
            play.Wait(2);
        }
        Assert.True(Game.IsPlaying && Ball.X > qmptContents.m_Levels[1].Gaps().Single().Middle.X, $"The ball should jump over the water, but came to {Ball}.");
    }

    [Fact]
    public void Repeated_taps_at_one_position_dont_pass_the_thorns()
    {
        Game.levels.Play(3);
        for (var tap = 0; tap < 75; tap++)
        {
            play.Tap(new Vector2(1500, 700)).Wait(0.8f);
            if (IsLost) play.Tap("再试一次");
        }
        Assert.False(Game.levels.IsWon(3));
    }

    [Fact]
    public void A_ball_that_rolls_into_the_water_is_seen_swimming_there()
    {
        Game.levels.Play(2);
        play.Frames(1).Hold(Key.Right, true);
        play.Until(() => !Game.IsPlaying);
        var (center, width) = qmptContents.m_Levels[1].Gaps().Single();
        Assert.InRange(Ball.X, center.X - width / 2f, center.X + width / 2f);
        Assert.InRange(Ball.Y, center.Y - qmptPlayer.Radius, center.Y);
        play.Wait(1.5f);
        Assert.True(IsLost);
    }

    bool IsLost => play.Texts.Contains("哎呀！");

    /// <summary>
    /// Rolls close to an obstacle, stops, and jumps over it. Waits at gates and lifts. Keeps rolling after a jump from a spring.
    /// </summary>
    void Continue(SimulatedChild child, Level map)
    {
        if (Game.Ball.m_IsClimbing)
        {
            child.Tap(Key.Up, 2);
            child.Tap(Key.Right, 2.4f);
            return;
        }
        if (map.Find(Level.Pad).Select(map.PositionOf).Any(spring => MathF.Abs(spring.X - Ball.X) < 1 && Ball.Y > spring.Y + 1))
        {
            Roll(child, 5);
            return;
        }
        if (MathF.Abs(Game.Ball.Node.Get<Body2D>()!.Velocity.Y) > 0.3f || IsWaiting(child, map) || IsBeforeSaw(child)) return;
        var door = map.PositionOf(map.Find(Level.Door).Single()).X;
        var position = Ball + new Vector2(map.Width, map.Height) / 2;
        var (column, y) = ((int)position.X + 1, (int)position.Y);
        while (column < map.Width && map[column, y] is not (Level.Soil or Level.Blade or Level.Sphere) && map[column, y - 1] != '.') column++;
        var offset = column - position.X;
        if (MissedButton(map) is { } button) Roll(child, button - Ball.X);
        else if (Ball.X > door + 0.6f) Roll(child, door - Ball.X);
        else if (offset > 2.6f) Roll(child, (offset - 1.7f) * dice.Range(0.8f, 1.2f));
        else
        {
            child.Tap(Key.Space);
            Roll(child, 4.8f);
        }
    }

    /// <summary>Returns the x coordinate of a button that the ball has passed without opening the door, or null if there is none.</summary>
    float? MissedButton(Level map) => map.Find(Level.DoorButton).Select(button => (float?)map.PositionOf(button).X)
        .FirstOrDefault(button => Ball.X > button + 0.5f && !play.Get<qmptFinishDoor>().m_IsOpen);

    /// <summary>Stops in front of a saw that moves up and down, and rolls on when the saw rises. Returns false if no saw is near.</summary>
    bool IsBeforeSaw(SimulatedChild child)
    {
        if (play.World.FindAll<qmptSwingLinear>().Select(saw => saw.Node.Position2D).FirstOrDefault(saw => saw.X - Ball.X is > 0.5f and < 5) is not { X: not 0 } saw) return false;
        var isRising = saw.Y > lastSaw;
        lastSaw = saw.Y;
        if (saw.X - Ball.X > 3.2f) Roll(child, saw.X - Ball.X - 2.6f);
        else if (isRising && saw.Y - Ball.Y is > 0.9f and < 2.6f) Roll(child, 5);
        return true;
    }

    bool IsWaiting(SimulatedChild child, Level map)
    {
        if (play.World.FindAll<qmptPlatformSlider>().FirstOrDefault() is not { } slider) return false;
        var position = slider.Node.Position2D;
        if (slider.m_Offset.Y > 0)
        {
            var button = map.PositionOf(map.Find(Level.GateButton).Single()).X;
            if (position.Y > map.Find(Level.Gate).Average(cell => map.PositionOf(cell).Y) + 1.5f || Ball.X > position.X) return false;
            if (MathF.Abs(button - Ball.X) > 0.5f) Roll(child, button - Ball.X);
            return true;
        }
        var (start, _) = map.Runs(Level.Lift).Single();
        var isComing = slider.Node.Get<Body2D>()!.Velocity.X < 0 && position.X - start.X < 1.2f;
        if (Ball.X > start.X - 1.5f) return MathF.Abs(Ball.X - position.X) < 2 && position.X - start.X < slider.m_Offset.X - 0.3f;
        if (Ball.X < start.X - 4.2f) Roll(child, start.X - 3.2f - Ball.X);
        else if (isComing) Roll(child, start.X - Ball.X);
        return true;
    }

    static void Roll(SimulatedChild child, float distance) => child.Tap(distance > 0 ? Key.Right : Key.Left, MathF.Abs(distance) / Speed);
}
