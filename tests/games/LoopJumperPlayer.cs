using Whale.Jumps.LoopJumper;

namespace Whale.Tests.Games;

/// <summary>Decides when a <see cref="SimulatedChild"/> lets the hamster jump.</summary>
sealed class LoopJumperPlayer(Play play)
{
    /// <summary>The child jumps if a burr will be this close to the hamster, in degrees of the wheel.</summary>
    const float DangerousAngle = 22;

    /// <summary>The hamster jumps this many seconds before a burr would come that close.</summary>
    const float SpareSeconds = 0.4f;

    public void JumpAwayFromBurrs(SimulatedChild child)
    {
        var secondsAhead = child.Reaction + SpareSeconds;
        foreach (var burr in play.World.FindAll<xhsHazard>())
        {
            if (WillReachHamster(burr, secondsAhead)) child.Tap(Key.Space);
        }
    }

    bool WillReachHamster(xhsHazard burr, float secondsAhead)
    {
        var hamster = play.Get<xhsPlayer>();
        var angleToBurr = Angles.Difference(hamster.Angle, burr.Angle);
        var relativeSpeed = 360 / burr.LapTime - 360 / hamster.LapTime;
        var futureAngleToBurr = angleToBurr + relativeSpeed * secondsAhead;

        var willBeNear = MathF.Abs(futureAngleToBurr) < DangerousAngle;
        var willHavePassed = MathF.Sign(angleToBurr) != MathF.Sign(futureAngleToBurr);
        return willBeNear || willHavePassed;
    }
}
