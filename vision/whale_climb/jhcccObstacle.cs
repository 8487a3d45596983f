namespace Whale.Vision.WhaleClimb;

/// <summary>A floor, which sinks towards the whale. The whale has to swim through the gap in it.</summary>
public sealed class jhcccObstacle : SinkingObject
{
    /// <summary>A floor has passed the whale when it is this far below the whale's centre.</summary>
    const float PassedDistance = 2;

    /// <summary>Horizontal position of the middle of the gap.</summary>
    public required float gapX;

    /// <summary>Shows the number of the floor.</summary>
    public required Label floorText;

    public void SetFloor(int floor) => floorText.Text = $"{floor}F";

    public bool HasPassedWhale(float whaleY) => Node.Position.Y < whaleY - PassedDistance;
}
