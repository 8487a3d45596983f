namespace Whale.Vision.WhaleClimb;

/// <summary>A horizontal barrier that sinks towards the whale. The whale has to swim through its gap.</summary>
public sealed class jhcccObstacle : ScrollingPast
{
    /// <summary>An obstacle has passed the whale when it is this far below the whale's centre.</summary>
    const float PassedDistance = 2;

    /// <summary>Horizontal position of the gap in the obstacle.</summary>
    public required float gapX;

    public required Label floorText;

    public void SetFloor(int floor) => floorText.Text = $"{floor}F";

    public bool HasPassedWhale(float whaleY) => Node.Position.Y < whaleY - PassedDistance;
}
