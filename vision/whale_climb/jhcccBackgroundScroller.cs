namespace Whale.Vision.WhaleClimb;

/// <summary>
/// Scrolls the background down endlessly. The background has to look the same at <see cref="startY"/> and at <see cref="resetY"/>.
/// </summary>
public sealed class jhcccBackgroundScroller : Component
{
    /// <summary>Speed of the background in units per second.</summary>
    public float scrollSpeed = 1;

    // The background jumps from `resetY` up to `startY`. The bubbles repeat after the distance between these two positions.
    public float startY = 10;
    public float resetY = -10;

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
