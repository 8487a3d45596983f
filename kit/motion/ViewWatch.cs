namespace Whale.Kit;

/// <summary>Calls a method when an object that was visible has left the window.</summary>
sealed class ViewWatch(Action call) : Component
{
    bool wasSeen;

    /// <summary>Distance between this component's object and the centre of the window, in world units.</summary>
    float distanceFromCenter;

    protected override void OnLateUpdate()
    {
        if (Time.Delta == 0) return; // Nothing moves while the game is paused.
        var window = VisibleArea.Window(World);
        var previousDistance = distanceFromCenter;
        distanceFromCenter = Vector2.Distance(Node.Position2D, window.Center);
        // If the player makes the window smaller, an object that has only just come into view may be outside again. It hasn't left, because
        // it is still moving towards the centre.
        var isMovingAway = distanceFromCenter > previousDistance;
        if (VisibleArea.Of(Node).Overlaps(window)) wasSeen = true;
        else if (wasSeen && isMovingAway)
        {
            wasSeen = false;
            call();
        }
    }
}
