namespace Whale.Vision.SupplyDrop;

/// <summary>Comes from the right and leaves to the left.</summary>
public sealed class jhfkRunway : Component
{
    /// <summary>The names of its parts: where a box may land, and what it must not hit.</summary>
    public const string Zone = "jhfkRunwayZone", Body = "jhfkRunwayBody";

    /// <summary>Units a second.</summary>
    public const float moveSpeed = 3;

    /// <summary>The share of its speed at which it goes.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>Whether it has its box. Who drops one after the other on it gains nothing.</summary>
    public bool IsServed { get; set; }

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);
    protected override void OnUpdate() => Node.Position2D -= new Vector2(moveSpeed * Pace * Time.Delta, 0);
}
