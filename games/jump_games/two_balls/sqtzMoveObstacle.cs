namespace Whale.Jumps.TwoBalls;

/// <summary>Slides a bar of an obstacle to one side until the bar touches another one, and then back.</summary>
public sealed class sqtzMoveObstacle : Component
{
    /// <summary>Units per second to the right.</summary>
    public required float moveSpeed { get; set; }

    protected override void OnCreate() => Node.Add(new Body3D { Type = BodyType.Kinematic });

    protected override void OnUpdate() => Node.LocalPosition += new Vector3(moveSpeed * Time.Delta, 0, 0);

    protected override void OnContactStart(Contact contact)
    {
        var offsetX = contact.OtherNode.Position.X - Node.Position.X;
        var isAhead = offsetX * moveSpeed > 0;
        if (contact.OtherNode.Tag == "Obstacle" && isAhead) moveSpeed = -moveSpeed;
    }
}
