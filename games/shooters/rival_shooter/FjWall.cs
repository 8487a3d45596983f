namespace Whale.Shooters.RivalShooter;

/// <summary>A line of light beside the lane. What drifts into it turns back.</summary>
public sealed class FjWall : Component
{
    const float Height = 13;

    protected override void OnCreate()
    {
        Node.Add(new Line { Width = 0.1f, Colors = [Color.White.WithAlpha(0.3f)] }).Points.AddRange([new(0, -Height / 2), new(0, Height / 2)]);
        Node.With(new BoxCollider { Size = new(1, Height), IsTrigger = true }).With(new Body2D { Moves = Moves.ByHand });
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<FjTarget>() is { } target) target.movement.X = MathF.Abs(target.movement.X) * -MathF.Sign(Node.Position2D.X);
    }
}
