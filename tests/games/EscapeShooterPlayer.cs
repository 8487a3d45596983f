using Whale.Shooters.EscapeShooter;

namespace Whale.Tests.Games;

/// <summary>Shoots stars through the openings of the rotating ring.</summary>
sealed class EscapeShooterPlayer(Play play)
{
    /// <summary>Seconds for which a player needs to see an opening before they can shoot through it.</summary>
    const float ReactionSeconds = 0.7f;

    readonly Dice dice = new(1);

    TcGameManager Game => play.Get<TcGameManager>();
    List<TcBullet> FlyingStars => play.World.FindAll<TcBullet>();

    /// <summary>The current ring. The previous one may still be fading out.</summary>
    TcObstacle Ring => play.World.FindAll<TcObstacle>()[^1];

    /// <summary>
    /// Shoots if the ring will be open after the child's reaction time, and also shortly before and after this moment. Doesn't wait until
    /// the previous star has escaped.
    /// </summary>
    public void ShootThroughOpening(SimulatedChild child)
    {
        var willBeOpen = IsOpenIn(child.Reaction - 0.2f) && IsOpenIn(child.Reaction + 0.2f);
        if (willBeOpen) child.Tap(Key.Space);
    }

    /// <summary>Shoots through the next opening in the ring.</summary>
    /// <param name="timingError">Standard deviation of the moment at which the player shoots, in seconds.</param>
    public void ShootWhenOpen(float timingError)
    {
        play.Until(() => FlyingStars.Count == 0);
        if (!Game.IsPlaying) return;

        // An opening that is already there would close too early, so the player waits for the next one.
        var closedTime = FirstTime(isOpen: false, from: ReactionSeconds);
        var openingStart = FirstTime(isOpen: true, from: closedTime);
        var openingEnd = FirstTime(isOpen: false, from: openingStart);

        var middle = (openingStart + openingEnd) / 2;
        var waitSeconds = MathF.Max(0, middle + dice.Normal(timingError));
        play.Wait(waitSeconds).Tap(Key.Space);
    }

    public void ShootBlindly()
    {
        var waitSeconds = dice.Range(0.5f, 1.5f);
        play.Tap(Key.Space).Wait(waitSeconds);
    }

    /// <summary>Returns when the ring will next be open or closed, in seconds from now.</summary>
    /// <param name="from">Earliest possible result.</param>
    float FirstTime(bool isOpen, float from)
    {
        var seconds = from;
        while (IsOpenIn(seconds) != isOpen) seconds += 0.02f;
        return seconds;
    }

    /// <summary>Returns whether a star launched this many seconds from now will fly through an opening in the ring.</summary>
    public bool IsOpenIn(float seconds)
    {
        const float flightSeconds = 0.25f; // until the star reaches the ring
        const float ringRadius = 3.6f;
        const float safetyRadius = 0.31f; // A star has a radius of 0.2.

        var launcher = Game.launcher;
        // At 0 degrees, the launcher points up.
        var shotAngle = launcher.Node.LocalAngle + 90 + launcher.rotationSpeed * seconds;
        // The ring rotates clockwise, so the part that the star will meet is still at a larger angle.
        var clockwiseRotation = Ring.rotationSpeed * (seconds + flightSeconds);
        var angleOnRing = shotAngle + clockwiseRotation;
        var scale = Ring.Node.UniformScale;
        var position = Angles.Direction(angleOnRing) * ringRadius * scale;
        var colliders = play.World.Physics2D.OverlapCircle(position, safetyRadius * scale);
        return colliders.TrueForAll(collider => collider.Node != Ring.Node);
    }
}
