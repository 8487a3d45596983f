using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>An outline that shows where a ship has to be when the child taps. It lights up while a ship fills it.</summary>
public sealed class Outline : Component
{
    /// <summary>The outline lights up this many seconds before a ship lines up with it.</summary>
    const float SecondsBefore = 0.1f;

    /// <summary>The outline goes dark this many seconds after a ship has lined up with it.</summary>
    const float SecondsAfter = 0.3f;

    public required RedBluePair Copies { get; init; }

    /// <summary>Whether a ship fills the outline.</summary>
    public bool IsFilledByShip
    {
        get
        {
            // The time to hit a small ship is shorter, so a small outline lights up for a shorter time.
            var scaledSpeed = jhfkRunway.moveSpeed * Node.Scale.X;
            var maxDistanceBefore = SecondsBefore * scaledSpeed;
            var maxDistanceAfter = SecondsAfter * scaledSpeed;
            return World.FindAll<jhfkRunway>().Exists(ship =>
            {
                // Ships move to the left, so they come from the right of the outline, where the offset is positive.
                var offsetX = ship.Node.Position.X - Node.Position.X;
                return offsetX < maxDistanceBefore && offsetX > -maxDistanceAfter;
            });
        }
    }

    protected override void OnCreate()
    {
        const int inFrontOfShips = 2;
        Copies.Red.Order = inFrontOfShips;
        Copies.Blue.Order = inFrontOfShips;
    }

    protected override void OnUpdate()
    {
        var picture = IsFilledByShip ? Pictures.FilledOutline : Pictures.Outline;
        Copies.Red.Art = picture;
        Copies.Blue.Art = picture;
    }
}
