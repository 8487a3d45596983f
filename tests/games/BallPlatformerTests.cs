using Whale.Jumps.BallPlatformer;

namespace Whale.Tests.Games;

public class BallPlatformerTests
{
    /// <summary>Speed of the rolling ball, in units per second.</summary>
    const float Speed = 6;

    /// <summary>A slow child has to win each level within this many seconds.</summary>
    const float MaxSeconds = 150;

    /// <summary>The simulated child jumps if the next obstacle is closer than this.</summary>
    const float JumpDistance = 2.6f;

    /// <summary>Distance from an obstacle at which the simulated child tries to stop.</summary>
    const float StopDistance = 1.7f;

    const int LevelWithGap = 2;
    const int LevelWithSpikes = 3;

    readonly Play play = Play.Open(new BallPlatformerScene());
    readonly Dice dice = new(1);

    /// <summary>Height of the saw when the child looked last.</summary>
    float previousSawY;

    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() => new(play.Tap("开始").Wait(1), Act: PlayOn, Score: () => WonLevels) { Seconds = 300 };

    int WonLevels => Enumerable.Range(1, qmptContents.m_Levels.Count).Count(Game.levels.IsWon);
    qmptGameControl Game => play.Get<qmptGameControl>();
    LevelMap Map => qmptContents.m_Levels[Game.levels.Current - 1];
    Vector2 Ball => Game.Ball.Node.Position2D;

    /// <summary>The ball's position in cells, from the bottom left corner of the map.</summary>
    Vector2 BallOnMap => Ball + new Vector2(Map.Width, Map.Height) / 2;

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
            seconds += child.Play(MaxSeconds - seconds, () => PlayOn(child), until: () => Game.levels.IsWon(level) || IsLost);
            if (IsLost) play.Tap("再试一次");
        }
        Assert.True(Game.levels.IsWon(level), $"The ball stopped at {Ball} instead of reaching the door.");
        Assert.InRange(seconds, 5, MaxSeconds);

        play.Wait(1.5f).Tap("下一关").Wait(0.5f);
        var nextLevel = level % qmptContents.m_Levels.Count + 1;
        Assert.Contains($"Level {nextLevel}", play.Texts);
    }

    [Fact]
    public void The_mouse_alone_is_enough_to_jump_over_gaps()
    {
        Game.levels.Play(LevelWithGap);
        play.Frames(1).Down(new Vector2(1200, 700));
        for (var frame = 0; frame < 600 && !Game.levels.IsWon(LevelWithGap); frame++)
        {
            var ballX = BallOnMap.X;
            var ballRow = (int)BallOnMap.Y;
            var isBeforeGap = Map[(int)(ballX + 0.9f), ballRow - 1] == LevelMap.Free;
            var isBeforeStep = Map[(int)(ballX + 1.2f), ballRow] == LevelMap.Soil;
            // The ball rolls towards the mouse, and jumps if the mouse is far above it.
            var heightAboveBall = isBeforeGap || isBeforeStep ? 400 : 0;
            var ballOnScreen = play.World.Pointer.ScreenPositionOf(Game.Ball.Node);
            play.MoveTo(ballOnScreen + new Vector2(250, heightAboveBall));
        }
        Assert.True(Game.levels.IsWon(LevelWithGap), $"The ball stopped at {Ball} instead of reaching the door.");
    }

    [Fact]
    public void Two_fingers_can_roll_and_jump_at_the_same_time()
    {
        Game.levels.Play(1);
        play.Wait(1).Touch(1, Game.rightButton).Wait(0.3f);
        var start = Ball;
        play.Touch(2, Game.jumpButton).Lift(2).Wait(0.25f);
        Assert.True(Ball.X > start.X + 0.5f, $"The ball should roll right, but moved from {start} to {Ball}.");
        Assert.True(Ball.Y > start.Y + 0.5f, $"The ball should jump, but moved from {start} to {Ball}.");
    }

    [Fact]
    public void A_thumb_that_slides_off_a_button_doesnt_pull_the_ball_back()
    {
        Game.levels.Play(1);
        play.Wait(1).Touch(1, Game.rightButton).Wait(1);
        var aboveButton = play.World.Pointer.ScreenPositionOf(Game.rightButton.Node) + new Vector2(0, 200);
        play.Touch(1, aboveButton);
        var startX = Ball.X;
        play.Wait(1);
        Assert.True(Ball.X >= startX, $"The ball rolled back from {startX} to {Ball.X}.");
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
            var finger = play.World.Pointer.ScreenPositionOf(hand) + new Vector2(0, offsetY);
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
            var aheadOfBall = play.World.Pointer.ScreenPositionOf(Game.Ball.Node) + new Vector2(500, 0);
            play.Down(aheadOfBall).Wait(0.1f).Up();
            play.Wait(2);
        }
        var (waterCenter, _) = Map.Gaps().Single();
        Assert.True(Game.IsPlaying, $"The ball should jump over the water, but was lost at {Ball}.");
        Assert.True(Ball.X > waterCenter.X, $"The ball should jump over the water, but came to {Ball}.");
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

    // ---- A child who looks ----

    /// <summary>
    /// Rolls close to an obstacle, stops, and jumps over it. Waits at gates and lifts. Keeps rolling after a jump from a spring.
    /// </summary>
    void PlayOn(SimulatedChild child)
    {
        if (Game.Ball.m_IsClimbing)
        {
            // Climbs to the top, and rolls off to the right.
            child.Tap(Key.Up, seconds: 2);
            child.Tap(Key.Right, seconds: 2.4f);
            return;
        }
        if (IsAboveSpring())
        {
            Roll(child, 5);
            return;
        }
        var isInAir = MathF.Abs(Game.Ball.Node.Get<Body2D>()!.Velocity.Y) > 0.3f;
        if (isInAir) return;
        if (TryDealWithSlider(child)) return;
        if (TryDealWithSaw(child)) return;

        var doorX = Map.PositionOf(Map.Find(LevelMap.Door).Single()).X;
        var distanceToObstacle = DistanceToObstacle();
        if (MissedButtonX() is { } buttonX) Roll(child, buttonX - Ball.X);
        else if (Ball.X > doorX + 0.6f) Roll(child, doorX - Ball.X);
        else if (distanceToObstacle > JumpDistance) Roll(child, (distanceToObstacle - StopDistance) * dice.Range(0.8f, 1.2f));
        else
        {
            child.Tap(Key.Space);
            Roll(child, 4.8f);
        }
    }

    static void Roll(SimulatedChild child, float distance) => child.Tap(distance > 0 ? Key.Right : Key.Left, MathF.Abs(distance) / Speed);

    bool IsAboveSpring()
    {
        var springs = Map.Find(LevelMap.Spring).Select(Map.PositionOf);
        return springs.Any(spring => MathF.Abs(spring.X - Ball.X) < 1 && Ball.Y > spring.Y + 1);
    }

    /// <summary>Returns the distance to the next step, gap, spikes or bomb on the right.</summary>
    float DistanceToObstacle()
    {
        var row = (int)BallOnMap.Y;
        var column = (int)BallOnMap.X + 1;
        while (column < Map.Width && IsFree(column, row)) column++;
        return column - BallOnMap.X;
    }

    bool IsFree(int column, int row)
    {
        var isBlocked = Map[column, row] is LevelMap.Soil or LevelMap.Spikes or LevelMap.Bomb;
        var isGap = Map[column, row - 1] == LevelMap.Free;
        return !isBlocked && !isGap;
    }

    /// <summary>Returns the x coordinate of a button that the ball has passed without opening the door, or null if there is none.</summary>
    float? MissedButtonX()
    {
        if (play.Get<qmptFinishDoor>().m_IsOpen) return null;
        foreach (var button in Map.Find(LevelMap.DoorButton))
        {
            var buttonX = Map.PositionOf(button).X;
            if (Ball.X > buttonX + 0.5f) return buttonX;
        }
        return null;
    }

    /// <summary>Stops in front of a saw that moves up and down, and rolls on when the saw rises. Returns false if no saw is near.</summary>
    bool TryDealWithSaw(SimulatedChild child)
    {
        var nextSaw = play.World.FindAll<qmptSwingLinear>().Find(saw => saw.Node.Position2D.X - Ball.X is > 0.5f and < 5);
        if (!nextSaw) return false;
        var offset = nextSaw.Node.Position2D - Ball;
        var isRising = nextSaw.Node.Position2D.Y > previousSawY;
        previousSawY = nextSaw.Node.Position2D.Y;
        var hasRoomBelow = offset.Y is > 0.9f and < 2.6f;
        if (offset.X > 3.2f) Roll(child, offset.X - 2.6f);
        else if (isRising && hasRoomBelow) Roll(child, 5);
        return true;
    }

    /// <summary>Opens the gate or rides on the lift. Returns false if there is none, or if it is no longer in the way.</summary>
    bool TryDealWithSlider(SimulatedChild child)
    {
        if (play.World.Find<qmptPlatformSlider>() is not { } slider) return false;
        // A gate slides up, and a lift slides sideways.
        var isGate = slider.m_Offset.Y > 0;
        return isGate ? TryDealWithGate(child, slider) : TryDealWithLift(child, slider);
    }

    /// <summary>Rolls to the gate's button, and waits there. Returns false if the gate is no longer in the way.</summary>
    bool TryDealWithGate(SimulatedChild child, qmptPlatformSlider gate)
    {
        var gatePosition = gate.Node.Position2D;
        var closedY = Map.Find(LevelMap.Gate).Average(cell => Map.PositionOf(cell).Y);
        var isOpen = gatePosition.Y > closedY + 1.5f;
        var isPassed = Ball.X > gatePosition.X;
        if (isOpen || isPassed) return false;

        var buttonX = Map.PositionOf(Map.Find(LevelMap.GateButton).Single()).X;
        if (MathF.Abs(buttonX - Ball.X) > 0.5f) Roll(child, buttonX - Ball.X);
        return true;
    }

    /// <summary>
    /// Waits in front of the lift, rolls onto it when it comes, and rides to the other side. Returns false when the ball can roll on.
    /// </summary>
    bool TryDealWithLift(SimulatedChild child, qmptPlatformSlider lift)
    {
        var (start, _) = Map.HorizontalRuns(LevelMap.Lift).Single();
        var liftX = lift.Node.Position2D.X;
        var hasReachedLift = Ball.X > start.X - 1.5f;
        if (hasReachedLift)
        {
            var isOnLift = MathF.Abs(Ball.X - liftX) < 2;
            var hasArrived = liftX - start.X >= lift.m_Offset.X - 0.3f;
            // A ball that isn't on the lift has left it on the other side, and rolls on.
            var isRiding = isOnLift && !hasArrived;
            return isRiding;
        }

        // The ball waits on the ground to the left of the lift's first position, and rolls on when the lift has almost returned there.
        var waitingX = start.X - 3.2f;
        var isFarFromLift = Ball.X < waitingX - 1;
        var isLiftReturning = lift.Node.Get<Body2D>()!.Velocity.X < 0;
        var isLiftNear = liftX - start.X < 1.2f;
        if (isFarFromLift) Roll(child, waitingX - Ball.X);
        else if (isLiftReturning && isLiftNear) Roll(child, start.X - Ball.X);
        return true;
    }
}
