using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>The outline that a ship fills when it is time to tap. It lights up then.</summary>
public sealed class Outline : Component
{
    /// <summary>Seconds before and after the ship is wholly in it. Smaller ships forgive less.</summary>
    const float Early = 0.1f, Late = 0.3f;

    /// <summary>Seconds before it from which on the child looks out for a ship, and after it until the box has landed.</summary>
    const float Ahead = 1.5f, Fall = 1;

    public required Pair Halves { get; init; }

    public bool IsFull => HasShip(Early, Late);

    /// <summary>Whether a ship comes, or gets its box.</summary>
    public bool IsAwaited => HasShip(Ahead, Fall);

    /// <summary>Seen over the ships.</summary>
    protected override void OnCreate() => Halves.Red.Order = Halves.Blue.Order = 2;

    protected override void OnUpdate() => Halves.Red.Art = Halves.Blue.Art = IsFull ? Pictures.FullPlace : Pictures.Place;

    bool HasShip(float before, float after)
    {
        var (place, reach) = (Node.Position.X, jhfkRunway.moveSpeed * Node.Scale.X);
        return World.FindAll<jhfkRunway>().Exists(ship => ship.Node.Position.X - place < before * reach && place - ship.Node.Position.X < after * reach);
    }
}
