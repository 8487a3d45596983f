using Whale.Jumps.TwoBalls;

namespace Whale.Tests.Games;

/// <summary>Plays TwoBalls like a child who looks ahead: predicts the fall, and taps only if a tap delays the next collision.</summary>
sealed class TwoBallsPlayer(Play play)
{
    /// <summary>Seconds that the child looks ahead.</summary>
    const float ForesightSeconds = 3;

    /// <summary>Obstacles further away than this can't be reached in <see cref="ForesightSeconds"/>.</summary>
    const float ReachableDistance = 9;

    /// <summary>If the next collision is this many seconds away, the child doesn't tap yet.</summary>
    const float EnoughSeconds = 2.2f;

    /// <summary>Seconds between two predicted positions.</summary>
    const float Step = 0.05f;

    /// <summary>A tap lifts the balls for this many seconds.</summary>
    const float PushSeconds = 0.1f;

    const float BallRadius = 0.55f;

    sqtzPlayerController Balls => play.Get<sqtzGameManager>().playerController;

    public void HopOrFall(SimulatedChild child)
    {
        if (Balls.isWaiting)
        {
            child.Tap(Key.Space);
            return;
        }

        var secondsWithoutTap = SecondsToHit(secondsToTap: float.PositiveInfinity);
        if (secondsWithoutTap >= EnoughSeconds) return;
        var secondsWithTap = SecondsToHit(secondsToTap: child.Reaction);
        if (secondsWithTap > secondsWithoutTap) child.Tap(Key.Space);
    }

    /// <summary>Predicts the seconds until a ball hits an obstacle. Returns infinity if the child can't see that far ahead.</summary>
    /// <param name="secondsToTap">Seconds until the child taps, or infinity if the child doesn't tap.</param>
    float SecondsToHit(float secondsToTap)
    {
        var speed = Balls.Speed;
        var height = Balls.Node.Position.Y;
        var beams = play.Tagged("Obstacle").FindAll(beam => MathF.Abs(beam.Position.Y - height) < ReachableDistance);
        for (var seconds = 0f; seconds < ForesightSeconds; seconds += Step)
        {
            var isRising = seconds >= secondsToTap && seconds < secondsToTap + PushSeconds;
            speed = isRising ? Balls.moveSpeed : SpeedAfterFalling(speed);
            height += speed * Step;

            var (firstBall, secondBall) = BallsAt(height, seconds);
            if (beams.Exists(beam => Hits(firstBall, beam, seconds) || Hits(secondBall, beam, seconds))) return seconds;
        }
        return float.PositiveInfinity;
    }

    /// <summary>Returns the vertical speed after one <see cref="Step"/> of free fall. It is negative downwards.</summary>
    float SpeedAfterFalling(float speed)
    {
        var accelerated = speed - sqtzPlayerController.gravity * Step;
        return MathF.Max(accelerated, -Balls.topSpeed);
    }

    /// <summary>Returns the positions of both balls, which rotate around the middle of their rod.</summary>
    (Vector2 First, Vector2 Second) BallsAt(float height, float seconds)
    {
        var middle = new Vector2(0, height);
        var angle = Balls.Angle + Balls.angularSpeed * seconds;
        var middleToBall = Angles.Direction(angle) * BallPairs.HalfRodLength;
        return (middle + middleToBall, middle - middleToBall);
    }

    /// <summary>Returns whether a ball at this position will touch the beam after this many seconds. The beam may move until then.</summary>
    static bool Hits(Vector2 ball, Node beam, float seconds)
    {
        var centerToBall = ball - CenterAfter(beam, seconds);
        // Rotates both around the centre of the beam until the beam is horizontal.
        var rotationToHorizontal = Matrix3x2.CreateRotation(-AngleAfter(beam, seconds) * Angles.ToRadians);
        var rotatedBall = Vector2.Transform(centerToBall, rotationToHorizontal);
        var halfSize = beam.Get<BoxCollider3D>()!.Size.XY() / 2;
        var nearestPointOfBeam = Vector2.Clamp(rotatedBall, -halfSize, halfSize);
        return Vector2.Distance(rotatedBall, nearestPointOfBeam) < BallRadius;
    }

    static Vector2 CenterAfter(Node beam, float seconds)
    {
        var speed = beam.Get<sqtzMoveObstacle>()?.moveSpeed ?? 0;
        return beam.Position2D + new Vector2(speed * seconds, 0);
    }

    /// <summary>Returns the angle of a beam in degrees. Some beams rotate with their parent, around their own centre.</summary>
    static float AngleAfter(Node beam, float seconds)
    {
        var parent = beam.Parent!;
        var angularSpeed = parent.Get<sqtzRotateObstacle>()?.angularSpeed ?? 0;
        return parent.LocalAngle + angularSpeed * seconds;
    }
}
