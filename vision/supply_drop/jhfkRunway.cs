namespace Whale.Vision.SupplyDrop;

/// <summary>A ship with a runway, which crosses the screen from right to left.</summary>
public sealed class jhfkRunway : Component
{
    /// <summary>Names of the child nodes: the zone where boxes land, and the hull, which they must not hit.</summary>
    public const string Zone = "jhfkRunwayZone", Body = "jhfkRunwayBody";

    /// <summary>Speed of a ship in units per second.</summary>
    public const float moveSpeed = 3;

    /// <summary>Fraction of <see cref="moveSpeed"/> at which the ship moves.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>Whether a box has already landed on this ship. Further boxes don't count.</summary>
    public bool IsServed { get; set; }

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);
    protected override void OnUpdate() => Node.Position2D -= new Vector2(moveSpeed * Pace * Time.Delta, 0);
}
