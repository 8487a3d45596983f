namespace Whale.Kit;

/// <summary>Calls a method when an object that was visible has left the window.</summary>
sealed class ViewWatch(Action call) : Component
{
    bool wasSeen;

    /// <summary>Distance between this component's object and the centre of the window, in world units.</summary>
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
            call();
        }
    }
}
