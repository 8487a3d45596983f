using Whale.Shooters.Turntable;

namespace Whale.Tests.Games;

/// <summary>Plays Turntable like a child who shoots when a balloon is about to pass the gun.</summary>
sealed class TurntablePlayer(Play play)
{
    /// <summary>Seconds that a ball flies from the gun to a balloon.</summary>
    const float FlightSeconds = 0.14f;

    /// <summary>A ball hits a balloon if the balloon is at most this many degrees away from the gun.</summary>
    const float HitAngle = 3;

    /// <summary>The level that the game shows, as in "第3关".</summary>
    public int Level
    {
        get
        {
            var levelText = play.Texts.First(text => text.StartsWith('第'));
            return int.Parse(levelText[1..^1]);
        }
    }

    /// <summary>Degrees per second. The balloons are twice as fast as the wheel.</summary>
    float BalloonSpeed => 2 * play.Get<sqs1TurntableController>().sqsCurrentRotationSpeed;

    public void ShootNext(SimulatedChild child)
    {
        // The child looks ten times per second. A fast balloon may pass the gun between two looks, so the child shoots at the nearer look.
        var angleBetweenLooks = BalloonSpeed / 10;
        var maxAngle = MathF.Max(HitAngle, angleBetweenLooks / 2);
        if (WillHit(maxAngle, child.Reaction)) child.Tap(Key.Space);
    }

    /// <summary>Returns whether a balloon will be in front of the gun when a ball arrives there.</summary>
    /// <param name="maxAngle">Largest accepted angle between the gun and the balloon, in degrees.</param>
    /// <param name="delay">Seconds until the ball is fired.</param>
    public bool WillHit(float maxAngle = HitAngle, float delay = 0)
    {
        var rotationUntilHit = BalloonSpeed * (delay + FlightSeconds);
        var balloons = play.World.FindAll<sqs1Target>();
        return balloons.Exists(balloon =>
        {
            var angleAtHit = AngleFromGun(balloon) + rotationUntilHit;
            return MathF.Abs(Angles.Difference(0, angleAtHit)) < maxAngle;
        });
    }

    /// <summary>Returns the angle from the gun to a balloon in degrees, as seen from the middle of the wheel.</summary>
    static float AngleFromGun(sqs1Target balloon)
    {
        var outwards = Vector3.Transform(Vector3.UnitY, balloon.Node.Rotation);
        return MathF.Atan2(outwards.Y, outwards.X) * Angles.ToDegrees; // The gun is at 0 degrees.
    }
}
