namespace Whale.Jumps.FallingFloors;

/// <summary>
/// A stem of bamboo that rises with the platforms, to show how fast they move. When it leaves the screen at the top, it returns from below.
/// </summary>
public sealed class Bamboo : Component
{
    public const float Length = 5;

    /// <summary>Number of stems above each other.</summary>
    public const int Pieces = 5;

    const float ColumnHeight = Length * Pieces;

    public NsPlatformGenerator platforms;

    protected override void OnUpdate()
    {
        if (!platforms.IsRising) return;
        var y = Node.Position2D.Y + platforms.platformSpeed * Time.Delta;
        if (y > ColumnHeight / 2) y -= ColumnHeight;
        Node.Position2D = Node.Position2D with { Y = y };
    }
}
