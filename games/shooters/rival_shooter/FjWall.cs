namespace Whale.Shooters.RivalShooter;

/// <summary>A bright line at the side of the ship's lane. Enemies and meteors that touch it turn back.</summary>
public sealed class FjWall : Component
{
    public Color wallColor = Color.White.WithAlpha(0.3f);

    /// <summary>Width of the line in units.</summary>
    public float lineWidth = 0.1f;

    protected override void OnCreate()
    {
        // A little longer than the window is tall, so that the ends of the line are never visible.
        var length = VisibleArea.Window(World).Size.Y + 2;
        Node.Add(new Line
        {
            Points = { new(0, -length / 2), new(0, length / 2) },
            Width = lineWidth,
            Colors = [wallColor],
        });
        Node.Add(new BoxCollider2D { Size = new(1, length), IsTrigger = true });
        Node.Add(new Body2D { Type = BodyType.Kinematic });
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<FjTarget>() is not { } target) return;
        var directionToMiddle = -MathF.Sign(Node.Position2D.X);
        target.movement.X = MathF.Abs(target.movement.X) * directionToMiddle;
    }
}
