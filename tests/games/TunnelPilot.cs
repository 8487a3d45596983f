using Whale.Runners.SpeedTunnel;

namespace Whale.Tests.Games;

/// <summary>
/// Plays the speed tunnel as a child would: looks at the next obstacle, finds the nearest gap and steers there. <see cref="Fly"/> plays
/// without a reaction time, and <see cref="Guide"/> plays like a <see cref="SimulatedChild"/>.
/// </summary>
sealed class TunnelPilot(Play play)
{
    /// <summary>
    /// Distance from the middle of the tunnel to the whale. The tunnel is square, so on each side, the whale can also move this far to the
    /// left and right.
    /// </summary>
    const float WhaleOffset = 4.2f;

    const float WhaleRadius = 0.45f;

    /// <summary>Free space that the simulated player tries to keep on each side of the whale.</summary>
    const float UsualSpace = 1.1f;

    /// <summary>Free space on each side of the whale that is just enough, if there is no wider gap.</summary>
    const float NarrowSpace = 0.75f;

    /// <summary>Units per second.</summary>
    const float WhaleSpeed = 6;

    /// <summary>In <see cref="Fly"/>, the player looks at the obstacles once in this many frames.</summary>
    const int FramesPerDecision = 9;

    /// <summary>A wide gap is worth a detour of this many units.</summary>
    const float WideGapDetour = 3.5f;

    readonly World world = play.World;
    readonly vx_GameManager game = play.Get<vx_GameManager>();
    readonly vx_PlayerController whale = play.Get<vx_PlayerController>();
    readonly vx_ChangerManager sides = play.Get<vx_ChangerManager>();

    vx_ObstacleRoot? nextObstacle;

    /// <summary>The position to which the player steers.</summary>
    Spot goal;

    /// <summary>Distance that an obstacle travels before the simulated child can react to it. 0 for <see cref="Fly"/>.</summary>
    float reactionDistance;

    /// <summary>Speed of the obstacles in units per second.</summary>
    float ObstacleSpeed => game.obstacles.SpeedMultiplier * game.ScrollSpeed * vx_ObstacleRoot.BaseSpeed;

    Spot WhaleSpot => new(Angles.Wrap(sides.CurrentSide.Angle), whale.WallX);

    /// <summary>A position on one of the tunnel's flat sides.</summary>
    /// <param name="Angle">Rotation of the side. The floor is at 0.</param>
    /// <param name="X">Horizontal position, as seen by a whale on this side.</param>
    readonly record struct Spot(float Angle, float X);

    /// <summary>Plays for this many seconds or until the run ends. Returns whether the run continues.</summary>
    public bool Fly(float seconds)
    {
        var frameCount = seconds * World.UpdateRate;
        for (var frame = 0; frame < frameCount && game.IsPlaying; frame++)
        {
            if (whale.CanControll)
            {
                if (frame % FramesPerDecision == 0) ChooseGoal();
                Steer();
            }
            play.Frames(1);
        }
        return game.IsPlaying;
    }

    void Steer()
    {
        world.Input.ReleaseMouse();
        if (!nextObstacle) return;
        // Just before an obstacle, a whale that already fits through stays where it is. On the way to a wider gap, it could hit the edge.
        var isNear = nextObstacle.Node.Position.Z < 2;
        if (isNear && IsFree(WhaleSpot, NarrowSpace)) return;
        if (TouchPointFor(goal) is not { } point) return;
        world.Input.MoveMouse(point);
        world.Input.PressMouse();
    }

    /// <summary>Makes the simulated child steer around the next obstacle. Obstacles that are too close to react to are ignored.</summary>
    public void Guide(SimulatedChild child)
    {
        // Each new level begins with two seconds of slow motion, in which the child only looks around.
        var isSlowMotion = world.Time.Scale < 1;
        if (!whale.CanControll || isSlowMotion) return;
        reactionDistance = child.Reaction * ObstacleSpeed;
        ChooseGoal();
        if (!nextObstacle || TouchPointFor(goal) is not { } point) return;
        // A child who already fits through the gap doesn't correct anything.
        if (IsFree(WhaleSpot, NarrowSpace)) return;
        var isFlip = TurnTo(goal) == 180;
        var seconds = isFlip ? 0.1f : Distance(WhaleSpot, goal) / WhaleSpeed;
        child.Tap(point, seconds);
    }

    /// <summary>
    /// Returns where to touch the screen so that the whale moves to this position, or null if the whale is already there.
    /// </summary>
    Vector2? TouchPointFor(Spot spot)
    {
        var turn = TurnTo(spot);
        if (turn == 180) return MiddleOfThird(0); // flips the whale to the opposite side
        if (turn == 90) return MiddleOfThird(1); // leads around the right corner
        if (turn == 270) return MiddleOfThird(-1); // leads around the left corner

        var offset = spot.X - WhaleSpot.X;
        if (MathF.Abs(offset) <= 0.15f) return null;
        return MiddleOfThird(MathF.Sign(offset));
    }

    /// <param name="direction">-1 for the left third of the screen, 0 for the middle, or 1 for the right third.</param>
    static Vector2 MiddleOfThird(int direction) => Screen.Size * new Vector2(0.5f + direction / 3f, 0.5f);

    /// <summary>Returns the angle from the whale's side to that of another position, from 0 to 360 degrees.</summary>
    float TurnTo(Spot spot) => Angles.Wrap(spot.Angle - WhaleSpot.Angle);

    /// <summary>Chooses the position to steer to.</summary>
    void ChooseGoal()
    {
        // Obstacles come from far ahead to the whale, which is at 0. They can hit the whale until they have reached this position.
        const float lastDangerousZ = -1.5f;
        var relevantObstacles = world.FindAll<vx_ObstacleRoot>().Where(IsDangerousAfterReaction);
        var nearest = relevantObstacles.MinBy(root => root.Node.Position.Z);
        var isGoalStillGood = nearest == nextObstacle && IsFree(goal, UsualSpace);
        if (isGoalStillGood) return;
        nextObstacle = nearest;
        goal = FindGapInNextObstacle(WhaleSpot);

        bool IsDangerousAfterReaction(vx_ObstacleRoot root) => root.Node.Position.Z - reactionDistance > lastDangerousZ;
    }

    /// <summary>
    /// Returns the nearest wide gap, or a narrow one if that saves a long detour. If there is no gap, the whale stays where it is.
    /// </summary>
    Spot FindGapInNextObstacle(Spot start)
    {
        var narrowGap = NearestGap(start, NarrowSpace) ?? start;
        if (NearestGap(start, UsualSpace) is not { } wideGap) return narrowGap;
        var detour = Distance(start, wideGap) - Distance(start, narrowGap);
        return detour <= WideGapDetour ? wideGap : narrowGap;
    }

    /// <summary>Searches all sides of the tunnel for a free position. Returns null if there is none.</summary>
    Spot? NearestGap(Spot start, float space)
    {
        const int stepsToEachSide = 12;
        const float stepLength = 0.3f;
        var gaps = new List<Spot>();
        for (var angle = 0; angle < 360; angle += 90)
        {
            for (var step = -stepsToEachSide; step <= stepsToEachSide; step++)
            {
                var spot = new Spot(angle, step * stepLength);
                if (IsFree(spot, space)) gaps.Add(spot);
            }
        }
        return gaps.Count == 0 ? null : gaps.MinBy(gap => Distance(start, gap));
    }

    /// <summary>Returns how far the whale has to swim, around a corner if necessary. A flip counts as 3 units.</summary>
    static float Distance(Spot from, Spot to)
    {
        var toRightCorner = WhaleOffset - from.X;
        var toLeftCorner = WhaleOffset + from.X;
        // Left and right are swapped on the opposite side.
        var xAfterFlip = -from.X;
        return Angles.Wrap(to.Angle - from.Angle) switch
        {
            0 => MathF.Abs(to.X - from.X), // on the same side
            90 => toRightCorner + (WhaleOffset + to.X), // around the right corner
            180 => 3 + MathF.Abs(to.X - xAfterFlip), // on the opposite side
            _ => toLeftCorner + (WhaleOffset - to.X), // around the left corner
        };
    }

    /// <summary>Returns whether a position will be free when the next obstacle arrives.</summary>
    /// <param name="space">Space on each side of the position that has to be free as well.</param>
    bool IsFree(Spot spot, float space)
    {
        if (!nextObstacle) return true;
        // The obstacle may rotate until it arrives. This is the part of the obstacle that will then be at the spot.
        var angle = spot.Angle - RotationUntilArrival(nextObstacle.Node);
        // These directions are as a whale on that side of the obstacle would see them.
        var right = Angles.Direction(angle);
        var down = Angles.Direction(angle - 90);
        var center = right * spot.X + down * WhaleOffset;

        // A pillar can also touch the back of the whale, without reaching its centre.
        var back = center - down * WhaleRadius;
        float[] spaceFractions = [-1, -0.75f, -0.5f, -0.25f, 0, 0.25f, 0.5f, 0.75f, 1];
        var offsets = spaceFractions.Select(fraction => right * space * fraction);
        return offsets.All(offset => IsPointFree(center + offset) && IsPointFree(back + offset));

        bool IsPointFree(Vector2 point)
        {
            var colliders = world.Physics3D.OverlapPoint(new(point, nextObstacle.Node.Position.Z));
            return colliders.All(collider => collider.Node.Get<vx_ObstacleCollision>() is null);
        }
    }

    /// <summary>Returns by how many degrees an obstacle will rotate until it reaches the whale.</summary>
    float RotationUntilArrival(Node obstacle)
    {
        // The node of each obstacle contains all kinds of obstacles, and only one kind is active.
        var activeKind = obstacle.GetAllInChildren<vx_Obstacle>().First(kind => kind.Node.IsActive);
        var degreesPerSecond = activeKind.Node.Get<vx_AutoRotate>()?.Speed ?? 0;
        var secondsUntilArrival = MathF.Max(0, obstacle.Position.Z) / ObstacleSpeed;
        return degreesPerSecond * secondsUntilArrival;
    }
}
