using Whale.Runners.BridgeRunner;

namespace Whale.Tests.Games;

/// <summary>Watches the next sliding plank, and taps if the plank will be in the middle by the time the child's finger is down.</summary>
sealed class BridgeRunnerPlayer(Play play)
{
    /// <summary>The simulated child looks at the screen this many times per second.</summary>
    const float LooksPerSecond = 10;

    /// <summary>A plank snaps into place if it is stopped within this distance of the middle.</summary>
    const float SnapDistance = 0.3f;

    /// <summary>A position without a button. A tap anywhere stops the next plank.</summary>
    public static readonly Vector2 Anywhere = new(1200, 300);

    jxqPlaneController? watchedPlank;

    // The plank's offset from the middle and its speed, as the child saw them last. The speed is negative while the plank slides back.
    float lastDeviation;
    float lastSpeed;

    /// <summary>Distance from the middle at which the plank turns back, or infinity if the child hasn't seen it yet.</summary>
    float turningDistance;

    public void TapWhenItFits(SimulatedChild child)
    {
        var plank = play.Get<Bridge>().NextMovingPlank;
        if (!plank) return;
        if (watchedPlank != plank) BeginToWatch(plank);
        Watch(plank);
        var isMoving = lastSpeed != 0;
        if (isMoving && DistanceAfter(child.Reaction) < SnapDistance) child.Tap(Anywhere);
    }

    void BeginToWatch(jxqPlaneController plank)
    {
        watchedPlank = plank;
        lastDeviation = plank.Deviation;
        lastSpeed = 0;
        turningDistance = float.PositiveInfinity;
    }

    void Watch(jxqPlaneController plank)
    {
        var speed = (plank.Deviation - lastDeviation) * LooksPerSecond;
        var hasTurnedBack = speed * lastSpeed < 0;
        if (hasTurnedBack) turningDistance = MathF.Abs(lastDeviation);
        lastDeviation = plank.Deviation;
        lastSpeed = speed;
    }

    /// <summary>Returns how far from the middle the plank will be after this many seconds.</summary>
    float DistanceAfter(float seconds)
    {
        var distance = MathF.Abs(lastDeviation + lastSpeed * seconds);
        var distanceBeyondTurn = distance - turningDistance;
        if (distanceBeyondTurn <= 0) return distance;
        // A plank that turns at 2, and would otherwise get to 2.5, comes back to 1.5 instead.
        return MathF.Abs(turningDistance - distanceBeyondTurn);
    }
}
