namespace Whale.Kit;

/// <summary>
/// Calls a method when an object has left the window. An object that is still approaching doesn't count, even if only a larger window would
/// show it.
/// </summary>
sealed class ViewWatch(Action left) : Component
{
    bool wasSeen;

    /// <summary>Distance from the middle of the window.</summary>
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
