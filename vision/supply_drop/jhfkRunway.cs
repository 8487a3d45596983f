namespace Whale.Vision.SupplyDrop;

/// <summary>A ship that crosses the screen from right to left. Its deck is a runway, so the ships are also called runways.</summary>
public sealed class jhfkRunway : Component
{
    /// <summary>Name of the child node where boxes land.</summary>
    public const string ZoneName = "jhfkRunwayZone";

    /// <summary>Name of the child node with the hull, which boxes must not hit.</summary>
    public const string BodyName = "jhfkRunwayBody";

    public required jhfkRunwaySpawner Spawner { get; init; }

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);
    protected override void OnUpdate() => Node.Position2D -= new Vector2(Spawner.moveSpeed * Spawner.Pace * Time.Delta, 0);
}
