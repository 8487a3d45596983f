namespace Whale.Vision.WhaleClimb;

/// <summary>Lets the background sink without end. Its picture has to look the same at both ends of the way.</summary>
public sealed class jhcccBackgroundScroller : Component
{
    /// <summary>Units a second.</summary>
    const float scrollSpeed = 1;

    const float startY = 10, resetY = -10;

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
