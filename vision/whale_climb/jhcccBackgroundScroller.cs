namespace Whale.Vision.WhaleClimb;

/// <summary>
/// Scrolls the background down endlessly. The background has to look the same at <see cref="startY"/> and at <see cref="resetY"/>.
/// </summary>
public sealed class jhcccBackgroundScroller : Component
{
    /// <summary>Speed of the background in units per second.</summary>
    const float scrollSpeed = 1;

    // The bubbles in the background repeat after the distance between these two positions.
    const float startY = 10;
    const float resetY = -10;

    bool isScrolling;

    public void StartScrolling() => isScrolling = true;
    public void StopScrolling() => isScrolling = false;

    protected override void OnUpdate()
    {
        if (!isScrolling) return;
        Node.Position2D -= new Vector2(0, scrollSpeed * Time.Delta);
        if (Node.Position.Y <= resetY) Node.Position2D += new Vector2(0, startY - resetY);
    }
}
