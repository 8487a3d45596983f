using Whale.Jumps.SlashDots;

namespace Whale.Tests.Games;

/// <summary>Plays SlashDots like a child who looks: predicts each possible jump, and jumps if the kitten meets a fruit and no thorn.</summary>
sealed class SlashDotsPlayer(Play play)
{
    /// <summary>Speed at which the kitten runs around the melon, in degrees per second.</summary>
    const float LapSpeed = 72;

    const float WalkwayRadius = 4.19f;
    const float BladeRadius = 0.3f;

    /// <summary>Seconds that the kitten needs from the melon to the ring.</summary>
    const float JumpSeconds = 0.15f;

    /// <summary>The simulated child decides this many times per second.</summary>
    const float LooksPerSecond = 10;

    /// <summary>Seconds for which the child may press. Longer presses keep the kitten longer in the ring.</summary>
    static readonly float[] HoldTimes = [0.1f, 0.25f, 0.4f, 0.6f, 0.9f, 1.3f];

    // The ring when the child looked last.
    float previousRingAngle;
    float previousRingSpeed;

    GameManager Game => play.Get<GameManager>();
    List<DotManager> Dots => play.World.FindAll<DotManager>();

    /// <summary>Lets the kitten jump if it will reach a fruit and no thorn.</summary>
    public void SlashAhead(SimulatedChild child)
    {
        var ringAngle = Game.obstaclesParent.LocalAngle;
        var ringSpeed = Angles.Difference(previousRingAngle, ringAngle) * LooksPerSecond;
        var ringAcceleration = (ringSpeed - previousRingSpeed) * LooksPerSecond;
        previousRingAngle = ringAngle;
        previousRingSpeed = ringSpeed;
        if (!Game.IsPlaying) return;

        foreach (var holdSeconds in HoldTimes)
        {
            var path = KittenPath(holdSeconds, child.Reaction, ringSpeed, ringAcceleration);
            var hitsFruit = Dots.Exists(dot => !dot.isBlack && Meets(path, dot, margin: -0.35f));
            var hitsThorn = Dots.Exists(dot => dot.isBlack && Meets(path, dot, margin: 0.5f));
            if (!hitsFruit || hitsThorn) continue;
            child.Tap(Key.Space, holdSeconds);
            return;
        }
    }

    /// <param name="margin">Additional distance that still counts. A negative value excludes a light touch.</param>
    static bool Meets(List<Vector2> kittenPath, DotManager dot, float margin)
    {
        var maxDistance = dot.Node.Get<CircleCollider>()!.Radius + BladeRadius + margin;
        return kittenPath.Exists(kitten => Vector2.Distance(dot.Node.Position2D, kitten) < maxDistance);
    }

    /// <summary>
    /// Predicts the kitten's positions during a jump. The ring's rotation is subtracted from them, so that they can be compared with the
    /// current positions of fruits and thorns.
    /// </summary>
    List<Vector2> KittenPath(float holdSeconds, float reaction, float ringSpeed, float ringAcceleration)
    {
        // The kitten is mirrored while it runs counter-clockwise.
        var isCounterClockwise = Game.player.LocalScale.X < 0;
        var direction = isCounterClockwise ? 1 : -1;
        var startAngle = Game.rotatePlayer.LocalAngle;
        var angleToEndOfLap = isCounterClockwise ? 360 - startAngle : startAngle;
        var path = new List<Vector2>();
        // Even after a short press, the kitten reaches the ring before it returns.
        var returnTime = MathF.Max(holdSeconds, JumpSeconds);
        for (var jumpTime = 0f; jumpTime < returnTime + JumpSeconds; jumpTime += 0.02f)
        {
            var time = reaction + jumpTime;
            var lapAngle = LapSpeed * time;
            // At the end of its lap, the kitten turns around and runs back the same way.
            var angleAfterTurn = lapAngle - angleToEndOfLap;
            if (angleAfterTurn > 0) lapAngle = angleToEndOfLap - angleAfterTurn;
            var ringRotation = (ringSpeed + ringAcceleration * time / 2) * time;
            var angleFromTop = startAngle + direction * lapAngle - ringRotation;
            var distance = float.Lerp(WalkwayRadius, Level.RingRadius, JumpProgress(jumpTime, returnTime));
            path.Add(Angles.Direction(90 + angleFromTop) * distance);
        }
        return path;
    }

    /// <summary>Returns 0 if the kitten is on the melon, and 1 if it has reached the ring.</summary>
    static float JumpProgress(float jumpTime, float returnTime)
    {
        var isJumpingOut = jumpTime < returnTime;
        if (isJumpingOut) return Ease.Out(MathF.Min(1, jumpTime / JumpSeconds));
        return 1 - Ease.Out((jumpTime - returnTime) / JumpSeconds);
    }
}
