namespace Whale.Jumps.FallingFloors;

/// <summary>
/// A stem of bamboo that rises with the platforms, to show how fast they move. When it leaves the screen at the top, it returns from below.
/// </summary>
public sealed class Bamboo : Component
{
    public const float Length = 5;
    public const int Pieces = 5;

    public NsPlatformGenerator platforms;

    protected override void OnUpdate()
    {
        if (!platforms.IsRising) return;
        var height = Node.Position2D.Y + platforms.platformSpeed * Time.Delta;
        Node.Position2D = Node.Position2D with { Y = height > Length * Pieces / 2 ? height - Length * Pieces : height };
    }
}
