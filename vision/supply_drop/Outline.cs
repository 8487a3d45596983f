using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>The outline that a ship fills when it is time to tap. The outline then lights up.</summary>
public sealed class Outline : Component
{
    /// <summary>
    /// Seconds for which the outline lights up before and after a ship fills it exactly. For smaller ships the times are shorter.
    /// </summary>
    const float Early = 0.1f, Late = 0.3f;

    public required EyePair Halves { get; init; }

    public bool IsFull
    {
        get
        {
            var (x, reach) = (Node.Position.X, jhfkRunway.moveSpeed * Node.Scale.X);
            return World.FindAll<jhfkRunway>().Exists(ship => ship.Node.Position.X - x < Early * reach && x - ship.Node.Position.X < Late * reach);
        }
    }

    /// <summary>Draws the outline over the ships.</summary>
    protected override void OnCreate() => Halves.Red.Order = Halves.Blue.Order = 2;

    protected override void OnUpdate() => Halves.Red.Art = Halves.Blue.Art = IsFull ? Pictures.FilledOutline : Pictures.Outline;
}
