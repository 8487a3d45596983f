using Whale.TapGames.Pins;

namespace Whale.Tests.Games;

/// <summary>Decides when a <see cref="SimulatedChild"/> fires the next pin at the rotating disc.</summary>
sealed class PinsPlayer(Play play)
{
    /// <summary>Seconds that a pin takes to reach the disc.</summary>
    const float FlightSeconds = 0.15f;

    /// <summary>Two pins in the disc touch if there are fewer than this many degrees between them.</summary>
    const float PinDegrees = 16;

    JfGameManager Game => play.Get<JfGameManager>();

    /// <summary>Fires the next pin if it will hit the disc at a free position.</summary>
    public void FillGap(SimulatedChild child)
    {
        if (IsPinReady() && WillGapBeAtBottom(child.Reaction + FlightSeconds)) child.Tap(Key.Space);
    }

    bool IsPinReady()
    {
        if (Game.spawnPoint.GetInChildren<Pin>() is not { } nextPin) return false;
        var isFlying = nextPin.Node.LocalPosition2D != default;
        return !isFlying;
    }

    /// <summary>Returns whether there will be no pin at the bottom of the disc, where the next one hits it.</summary>
    bool WillGapBeAtBottom(float seconds)
    {
        var disc = Game.circle;
        var discAngle = disc.Node.LocalAngle + disc.speed * seconds;
        var pins = disc.Node.GetAllInChildren<Pin>();
        var pinAngles = pins.ConvertAll(pin => Angles.Wrap(discAngle + pin.Node.LocalAngle)); // The bottom is at 0 degrees.
        return pinAngles.TrueForAll(angle => angle is > PinDegrees and < 360 - PinDegrees);
    }
}
