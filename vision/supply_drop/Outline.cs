using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>An outline that shows where a ship has to be when the child taps. It lights up while a ship fills it.</summary>
public sealed class Outline : Component
{
    /// <summary>The outline lights up when a ship of normal size is this far to the right of it, in units.</summary>
    const float MaxDistanceBefore = 0.3f;

    /// <summary>The outline goes dark when a ship of normal size is this far to the left of it, in units.</summary>
    const float MaxDistanceAfter = 0.9f;

    public required RedBluePair Copies { get; init; }

    /// <summary>Whether a ship fills the outline.</summary>
    public bool IsFilledByShip
    {
        get
        {
            // The time to hit a small ship is shorter, so a small outline lights up for a shorter time.
            var scale = Node.Scale.X;
            return World.FindAll<jhfkRunway>().Exists(ship =>
            {
                // Ships move to the left, so they come from the right of the outline, where the offset is positive.
                var offsetX = ship.Node.Position.X - Node.Position.X;
                return offsetX < MaxDistanceBefore * scale && offsetX > -MaxDistanceAfter * scale;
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
