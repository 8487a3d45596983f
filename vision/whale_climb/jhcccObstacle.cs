namespace Whale.Vision.WhaleClimb;

/// <summary>A horizontal barrier that sinks towards the whale. The whale has to swim through its gap.</summary>
public sealed class jhcccObstacle : ScrollingPast
{
    /// <summary>Horizontal position of the gap in the obstacle.</summary>
    public required float gap;

    public required Label floorText;

    public void SetFloor(int floor) => floorText.Text = $"{floor}F";

    public bool HasPassedWhale(float whaleY) => Node.Position.Y < whaleY - 2;
}
