namespace Whale.Kit;

/// <summary>Notices that a thing has left the window. What comes nearer, and only a larger window would show, is still to come.</summary>
sealed class ViewWatch(Action left) : Component
{
    bool wasSeen;

    /// <summary>From the middle of the window.</summary>
    float distance;

    protected override void OnLateUpdate()
    {
        if (Time.Delta == 0) return;
        var (window, last) = (VisibleArea.Window(World), distance);
        distance = Vector2.Distance(Node.Position2D, window.Center);
        if (VisibleArea.Of(Node).Overlaps(window)) wasSeen = true;
        else if (wasSeen && distance > last)
        {
            wasSeen = false;
            left();
        }
    }
}
