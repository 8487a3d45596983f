namespace Whale.Shooters.RivalShooter;

/// <summary>A bright line at the side of the ship's lane. Enemies and meteors that touch it turn back.</summary>
public sealed class FjWall : Component
{
    protected override void OnCreate()
    {
        var height = VisibleArea.Window(World).Size.Y + 2;
        Node.Add(new Line { Width = 0.1f, Colors = [Color.White.WithAlpha(0.3f)] }).Points.AddRange([new(0, -height / 2), new(0, height / 2)]);
        Node.With(new BoxCollider2D { Size = new(1, height), IsTrigger = true }).With(new Body2D { Type = BodyType.Kinematic });
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<FjTarget>() is { } target) target.movement.X = MathF.Abs(target.movement.X) * -MathF.Sign(Node.Position2D.X);
    }
}
