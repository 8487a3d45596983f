using Whale.Jumps.BallPlatformer;

namespace Whale.Tests.Games;

public class BallPlatformerTests
{
    /// <summary>A slow child has to win each level within this many seconds.</summary>
    const float MaxSeconds = 150;

    const int LevelWithGap = 2;
    const int LevelWithSpikes = 3;
    const int LevelWithVine = 10;
    const int LevelWithBomb = 20;

    readonly Play play = Play.Open(new BallPlatformerScene());
    readonly BallPlatformerPlayer player;

    public BallPlatformerTests() => player = new(play);

    qmptGameControl Game => play.Get<qmptGameControl>();
    LevelMap Map => qmptContents.m_Levels[Game.levels.Current - 1];
    Vector2 Ball => Game.Ball.Node.Position2D;
    bool IsLost => play.Texts.Contains("哎呀！");

    public static TheoryData<int> AllLevels => [.. Enumerable.Range(1, qmptContents.m_Levels.Count)];

    [Theory]
    [MemberData(nameof(AllLevels))]
    public void A_child_can_win_each_level_despite_slow_reactions(int level)
    {
        Game.levels.Play(level);
        var child = new SimulatedChild(play);
        var seconds = 0f;
        while (seconds < MaxSeconds && !Game.levels.IsWon(level))
        {
            seconds += child.Play(MaxSeconds - seconds, () => player.PlayOn(child), until: IsOver);
            if (IsLost) play.Tap("再试一次");
        }
        Assert.True(Game.levels.IsWon(level), $"The ball stopped at {Ball} instead of reaching the door.");
        Assert.InRange(seconds, 5, MaxSeconds);

        play.Wait(1.5f).Tap("下一关").Wait(0.5f);
        var isLastLevel = level == qmptContents.m_Levels.Count;
        var nextLevel = isLastLevel ? 1 : level + 1;
        Assert.Contains($"Level {nextLevel}", play.Texts);

        bool IsOver() => Game.levels.IsWon(level) || IsLost;
    }

    [Fact]
    public void The_mouse_alone_is_enough_to_jump_over_gaps()
    {
        Game.levels.Play(LevelWithGap);
        play.Frames(1).Down(new Vector2(1200, 700)); // The ball follows the mouse only while its button is down.
        for (var frame = 0; frame < 600 && !Game.levels.IsWon(LevelWithGap); frame++) player.LeadBallWithMouse();
        Assert.True(Game.levels.IsWon(LevelWithGap), $"The ball stopped at {Ball} instead of reaching the door.");
    }

    [Fact]
    public void Two_fingers_can_roll_and_jump_at_the_same_time()
    {
        Game.levels.Play(1);
        var joystickCenter = play.World.Viewport.ScreenPositionOf(Game.joystick.Node);
        var rightEdgeOfJoystick = joystickCenter + new Vector2(Game.joystick.Radius, 0);
        play.Wait(1).Touch(1, rightEdgeOfJoystick).Wait(0.3f);
        var start = Ball;
        play.Touch(2, Game.jumpButton).Lift(2).Wait(0.25f);
        Assert.True(Ball.X > start.X + 0.5f, $"The ball should roll right, but moved from {start} to {Ball}.");
        Assert.True(Ball.Y > start.Y + 0.5f, $"The ball should jump, but moved from {start} to {Ball}.");
    }

    [Fact]
    public void A_thumb_that_slides_off_the_jump_button_doesnt_roll_the_ball()
    {
        Game.levels.Play(1);
        play.Wait(1).Touch(1, Game.jumpButton);
        var startX = Ball.X;
        var aboveButton = play.World.Viewport.ScreenPositionOf(Game.jumpButton.Node) + new Vector2(0, 200);
        play.Touch(1, aboveButton).Wait(1); // The finger is still down, so it slides there.
        Assert.Equal(startX, Ball.X, tolerance: 0.1f);
    }

    /// <param name="delay">Seconds until the first touch.</param>
    /// <param name="offsetY">Vertical offset from the guide hand to the child's finger, in screen points.</param>
    [Theory]
    [InlineData("taps rarely", 0.1f, 4, 0.5f, 0)]
    [InlineData("taps quickly", 0.25f, 0.3f, 0.5f, 0)]
    [InlineData("presses for a moment", 0.5f, 0.5f, 0.5f, 0)]
    [InlineData("holds the finger down", 6, 1, 0.5f, 0)]
    [InlineData("begins late and holds the finger below the hand", 6, 1, 5, -150)]
    public void A_child_who_presses_where_the_guide_hand_does_reaches_the_first_step(
        string habit, float pressSeconds, float pauseSeconds, float delay, float offsetY)
    {
        Game.levels.Play(1);
        play.Wait(delay);
        var hand = play.Get("Hand");
        for (var seconds = 0f; seconds < 6 && hand; seconds += pressSeconds + pauseSeconds)
        {
            var finger = play.World.Viewport.ScreenPositionOf(hand) + new Vector2(0, offsetY);
            play.Down(finger).Wait(pressSeconds).Up();
            play.Wait(pauseSeconds);
        }
        // The hand disappears when the ball reaches the first step.
        Assert.False(hand, $"If a child {habit}, the ball stops at {Ball} instead of reaching the first step.");
    }

    [Fact]
    public void A_tap_beyond_the_water_makes_the_ball_jump_over_it()
    {
        Game.levels.Play(LevelWithGap);
        play.Wait(0.5f);
        for (var tap = 0; tap < 4 && Game.IsPlaying; tap++)
        {
            TapAheadOfBall();
            play.Wait(2);
        }
        var (waterCenter, _) = Map.Gaps().Single();
        Assert.True(Game.IsPlaying, $"The ball should jump over the water, but was lost at {Ball}.");
        Assert.True(Ball.X > waterCenter.X, $"The ball should jump over the water, but came to {Ball}.");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_child_who_only_taps_climbs_the_vine(bool usesJumpButton)
    {
        Game.levels.Play(LevelWithVine);
        var vine = Map.Find(LevelMap.Vine).Select(Map.PositionOf).ToArray();
        play.Frames(1);
        Game.Ball.Node.Position2D = vine[0] - new Vector2(1.5f, 0);
        TapAheadOfBall();
        play.Wait(0.5f);

        // The vine is one cell taller than the ledge beside it.
        var ledgeY = vine[^1].Y - 0.5f;
        for (var tap = 0; tap < 20 && Ball.Y < ledgeY; tap++)
        {
            if (usesJumpButton) play.Down(Game.jumpButton).Wait(0.1f).Up();
            else TapAheadOfBall();
            play.Wait(0.5f);
        }
        Assert.True(Ball.Y >= ledgeY, $"The ball only climbs to {Ball}.");
    }

    void TapAheadOfBall()
    {
        var aheadOfBall = play.World.Viewport.ScreenPositionOf(Game.Ball.Node) + new Vector2(500, 0);
        play.Down(aheadOfBall).Wait(0.1f).Up();
    }

    [Fact]
    public void Repeated_taps_at_one_position_dont_pass_the_thorns()
    {
        Game.levels.Play(LevelWithSpikes);
        for (var tap = 0; tap < 75; tap++)
        {
            play.Tap(new Vector2(1500, 700)).Wait(0.8f);
            if (IsLost) play.Tap("再试一次");
        }
        // A child who doesn't look must not win.
        Assert.False(Game.levels.IsWon(LevelWithSpikes));
    }

    [Fact]
    public void A_ball_that_rolls_into_the_water_is_seen_swimming_there()
    {
        Game.levels.Play(LevelWithGap);
        play.Frames(1).Hold(Key.Right, isHeld: true);
        play.Until(() => !Game.IsPlaying);
        var (waterCenter, waterWidth) = Map.Gaps().Single();
        Assert.InRange(Ball.X, waterCenter.X - waterWidth / 2f, waterCenter.X + waterWidth / 2f);
        Assert.InRange(Ball.Y, waterCenter.Y - qmptPlayer.Radius, waterCenter.Y);

        play.Wait(1.5f);
        Assert.True(IsLost);
    }

    [Fact]
    public void An_exploding_bomb_bursts_the_ball()
    {
        Game.levels.Play(LevelWithBomb);
        play.Frames(1);
        Game.Ball.Node.Position2D = play.Get<qmptSphere>().Node.Position2D - new Vector2(1, 0);
        play.Hold(Key.Right, isHeld: true);
        play.Until(() => !Game.IsPlaying);
        play.Wait(0.3f);
        Assert.False(Game.Ball.Node.IsActiveInTree, "The ball is still visible, as if nothing had happened.");
    }

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始").Wait(1), Act: player.PlayOn, Score: () => WonLevels) { Seconds = 300 };

    int WonLevels => Enumerable.Range(1, qmptContents.m_Levels.Count).Count(Game.levels.IsWon);
}
