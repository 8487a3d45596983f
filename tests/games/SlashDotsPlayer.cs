using Whale.Jumps.SlashDots;

namespace Whale.Tests.Games;

/// <summary>Plays SlashDots like a child who looks: predicts each possible jump, and jumps if the kitten meets a fruit and no thorn.</summary>
sealed class SlashDotsPlayer(Play play)
{
    const float WalkwayRadius = 4.19f;
    const float BladeRadius = 0.3f;

    /// <summary>Seconds that the kitten needs from the melon to the ring.</summary>
    const float JumpSeconds = 0.15f;

    /// <summary>The simulated child decides this many times per second.</summary>
    const float LooksPerSecond = 10;

    /// <summary>Seconds for which the child may press. Longer presses keep the kitten longer in the ring.</summary>
    static readonly float[] HoldTimes = [0.1f, 0.25f, 0.4f, 0.6f, 0.9f, 1.3f];

    // The ring's rotation, as the child sees it. Angles are in degrees.
    float ringAngle;
    float ringSpeed;
    float ringAcceleration;

    GameManager Game => play.Get<GameManager>();

    /// <summary>Lets the kitten jump if it will reach a fruit and no thorn.</summary>
    public void SlashAhead(SimulatedChild child)
    {
        WatchRing();
        if (!Game.IsPlaying) return;

        var dots = play.World.FindAll<DotManager>();
        foreach (var holdSeconds in HoldTimes)
        {
            var path = PredictJump(child.Reaction, holdSeconds);
            // To be safe, the child aims at the middle of a fruit, and keeps a little away from thorns.
            var hitsFruit = dots.Exists(dot => !dot.isBlack && Meets(path, dot, margin: -0.35f));
            var hitsThorn = dots.Exists(dot => dot.isBlack && Meets(path, dot, margin: 0.5f));
            if (!hitsFruit || hitsThorn) continue;
            child.Tap(Key.Space, holdSeconds);
            return;
        }
    }

    /// <summary>Estimates the speed and the acceleration of the ring from what the child saw before.</summary>
    void WatchRing()
    {
        var previousAngle = ringAngle;
        var previousSpeed = ringSpeed;
        ringAngle = Game.obstaclesParent.LocalAngle;
        ringSpeed = Angles.Difference(previousAngle, ringAngle) * LooksPerSecond;
        ringAcceleration = (ringSpeed - previousSpeed) * LooksPerSecond;
    }

    /// <param name="margin">Added to the distance at which the kitten touches the fruit or the thorn.</param>
    static bool Meets(List<Vector2> kittenPath, DotManager dot, float margin)
    {
        var maxDistance = dot.Node.Get<CircleCollider>()!.Radius + BladeRadius + margin;
        return kittenPath.Exists(kitten => Vector2.Distance(dot.Node.Position2D, kitten) < maxDistance);
    }

    /// <summary>Predicts the kitten's path during a jump, relative to the current positions of fruits and thorns.</summary>
    /// <param name="reaction">Seconds until the jump begins.</param>
    List<Vector2> PredictJump(float reaction, float holdSeconds)
    {
        // Even after a short press, the kitten reaches the ring before it returns.
        var returnTime = MathF.Max(holdSeconds, JumpSeconds);
        var path = new List<Vector2>();
        for (var jumpTime = 0f; jumpTime < returnTime + JumpSeconds; jumpTime += 0.02f)
        {
            var seconds = reaction + jumpTime;
            // The path is relative to the fruits and thorns, which turn with the ring. So it doesn't include the ring's own rotation.
            var angleFromTop = KittenAngleAfter(seconds) - RingRotationAfter(seconds);
            var distance = float.Lerp(WalkwayRadius, Level.RingRadius, JumpProgress(jumpTime, returnTime));
            const float top = 90; // The angles of Direction begin on the right.
            path.Add(Angles.Direction(top + angleFromTop) * distance);
        }
        return path;
    }

    /// <summary>Returns the angle of the kitten, which turns around after each lap and runs back the same way.</summary>
    float KittenAngleAfter(float seconds)
    {
        var startAngle = Game.rotatePlayer.LocalAngle;
        // The kitten is mirrored while it runs counter-clockwise.
        var isCounterClockwise = Game.player.LocalScale.X < 0;
        var angleToEndOfLap = isCounterClockwise ? 360 - startAngle : startAngle;
        var angleCovered = 360 / Game.lapSeconds * seconds;
        var angleRunBack = angleCovered - angleToEndOfLap;
        var hasTurnedAround = angleRunBack > 0;
        var angleFromStart = hasTurnedAround ? angleToEndOfLap - angleRunBack : angleCovered;
        return isCounterClockwise ? startAngle + angleFromStart : startAngle - angleFromStart;
    }

    float RingRotationAfter(float seconds) => (ringSpeed + ringAcceleration * seconds / 2) * seconds;

    /// <summary>Returns 0 if the kitten is on the melon, and 1 if it has reached the ring.</summary>
    static float JumpProgress(float jumpTime, float returnTime)
    {
        var isJumpingOut = jumpTime < returnTime;
        if (isJumpingOut) return Ease.Out(MathF.Min(1, jumpTime / JumpSeconds));
        return 1 - Ease.Out((jumpTime - returnTime) / JumpSeconds);
    }
}
