using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>An outline that shows where a ship has to be when the child taps. It lights up while a ship fills it.</summary>
public sealed class Outline : Component
{
    /// <summary>The outline lights up this many seconds before a ship lines up with it.</summary>
    const float Early = 0.1f;

    /// <summary>The outline goes dark this many seconds after a ship has lined up with it.</summary>
    const float Late = 0.3f;

    public required EyePair Halves { get; init; }

    public bool IsFull
    {
        get
        {
            var (x, reach) = (Node.Position.X, jhfkRunway.moveSpeed * Node.Scale.X);
            return World.FindAll<jhfkRunway>().Exists(ship => ship.Node.Position.X - x < Early * reach && x - ship.Node.Position.X < Late * reach);
        }
    }

    /// <summary>Renders the outline in front of the ships.</summary>
    protected override void OnCreate() => Halves.Red.Order = Halves.Blue.Order = 2;

    protected override void OnUpdate() => Halves.Red.Art = Halves.Blue.Art = IsFull ? Pictures.FilledOutline : Pictures.Outline;
}
