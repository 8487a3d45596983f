using Whale.Jumps.BallPlatformer;

namespace Whale.Tests.Games;

/// <summary>Plays the ball platformer as a child would: rolls close to each obstacle, stops, and jumps over it.</summary>
sealed class BallPlatformerPlayer(Play play)
{
    /// <summary>Speed of the rolling ball, in units per second.</summary>
    const float Speed = 6;

    /// <summary>The child jumps if the next obstacle is closer than this.</summary>
    const float JumpDistance = 2.6f;

    /// <summary>Distance from an obstacle at which the child tries to stop.</summary>
    const float StopDistance = 1.7f;

    readonly Dice dice = new(1);

    /// <summary>Height of the saw when the child looked last.</summary>
    float previousSawY;

    qmptGameControl Game => play.Get<qmptGameControl>();
    LevelMap Map => qmptContents.m_Levels[Game.levels.Current - 1];
    Vector2 Ball => Game.Ball.Node.Position2D;

    /// <summary>The ball's position in cells, from the bottom left corner of the map.</summary>
    Vector2 BallOnMap => Ball + new Vector2(Map.Width, Map.Height) / 2;

    /// <summary>
    /// Rolls close to an obstacle, stops, and jumps over it. Waits at gates and lifts. Keeps rolling after a jump from a spring.
    /// </summary>
    public void PlayOn(SimulatedChild child)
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

        // If the ball has rolled past a button or the door, it has to go back.
        if (MissedButtonX() is { } buttonX)
        {
            Roll(child, buttonX - Ball.X);
            return;
        }
        var doorX = Map.PositionOf(Map.Find(LevelMap.Door).Single()).X;
        var isBehindDoor = Ball.X > doorX + 0.6f;
        if (isBehindDoor)
        {
            Roll(child, doorX - Ball.X);
            return;
        }

        RollToObstacleOrJump(child);
    }

    void RollToObstacleOrJump(SimulatedChild child)
    {
        var distanceToObstacle = DistanceToObstacle();
        if (distanceToObstacle > JumpDistance)
        {
            // A child doesn't stop exactly where they want to.
            var inaccuracy = dice.Range(0.8f, 1.2f);
            Roll(child, (distanceToObstacle - StopDistance) * inaccuracy);
            return;
        }
        child.Tap(Key.Space);
        Roll(child, 4.8f); // while the ball is in the air
    }

    /// <param name="offset">Distance to roll, negative to the left.</param>
    static void Roll(SimulatedChild child, float offset)
    {
        var key = offset > 0 ? Key.Right : Key.Left;
        child.Tap(key, seconds: MathF.Abs(offset) / Speed);
    }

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
        const float waitingDistance = 2.6f;
        var nextSaw = play.World.FindAll<qmptSwingLinear>().Find(saw => saw.Node.Position2D.X - Ball.X is > 0.5f and < 5);
        if (!nextSaw) return false;
        var offset = nextSaw.Node.Position2D - Ball;
        var isRising = nextSaw.Node.Position2D.Y > previousSawY;
        previousSawY = nextSaw.Node.Position2D.Y;
        var hasRoomBelow = offset.Y is > 0.9f and < 2.6f;
        var isFarFromSaw = offset.X > waitingDistance + 0.6f;
        if (isFarFromSaw) Roll(child, offset.X - waitingDistance);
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
        var (liftStart, _) = Map.HorizontalRuns(LevelMap.Lift).Single();
        var liftX = lift.Node.Position2D.X;
        var liftDistance = liftX - liftStart.X; // from its first position
        var hasReachedLift = Ball.X > liftStart.X - 1.5f;
        if (hasReachedLift)
        {
            var isOnLift = MathF.Abs(Ball.X - liftX) < 2;
            var hasArrived = liftDistance >= lift.m_Offset.X - 0.3f;
            // A ball that isn't on the lift has left it on the other side, and rolls on.
            var isRiding = isOnLift && !hasArrived;
            return isRiding;
        }

        // The ball waits on the ground to the left of the lift's first position, and rolls on when the lift has almost returned there.
        var waitingX = liftStart.X - 3.2f;
        var isFarFromLift = Ball.X < waitingX - 1;
        var isLiftReturning = lift.Node.Get<Body2D>()!.Velocity.X < 0;
        var isLiftNear = liftDistance < 1.2f;
        if (isFarFromLift) Roll(child, waitingX - Ball.X);
        else if (isLiftReturning && isLiftNear) Roll(child, liftStart.X - Ball.X);
        return true;
    }

    /// <summary>Moves the mouse for one frame, so that the ball rolls right and jumps over gaps and steps.</summary>
    public void LeadBallWithMouse()
    {
        var ballX = BallOnMap.X;
        var ballRow = (int)BallOnMap.Y;
        var isBeforeGap = Map[(int)(ballX + 0.9f), ballRow - 1] == LevelMap.Free;
        var isBeforeStep = Map[(int)(ballX + 1.2f), ballRow] == LevelMap.Soil;
        // The ball rolls towards the mouse, and jumps if the mouse is far above it.
        var heightAboveBall = isBeforeGap || isBeforeStep ? 400 : 0;
        var ballOnScreen = play.World.Viewport.ScreenPositionOf(Game.Ball.Node);
        play.MoveTo(ballOnScreen + new Vector2(250, heightAboveBall));
    }
}
