namespace Whale.Runners.HillBike;

/// <summary>The panda on the bike. He sways when the bike speeds up, brakes or lands.</summary>
public sealed class Rider : Drawable
{
    /// <summary>Strength of the rider's sway when the bike's speed changes.</summary>
    const float Softness = 0.03f;

    const float MaxSway = 0.16f;

    static readonly Vector2 Hip = new(-0.28f, 0.86f);
    static readonly Vector2 Foot = new(0.02f, 0.2f);
    static readonly Vector2 Hand = new(0.5f, 1.02f);

    Vector2 lastVelocity;
    Vector2 sway;

    protected override void OnUpdate()
    {
        if (Node.GetInParents<Body2D>() is not { } bike) return;
        var push = Vector2.Transform(bike.Velocity - lastVelocity, Quaternion.Inverse(Node.Rotation));
        lastVelocity = bike.Velocity;
        sway = (sway - push * Softness) * 0.9f;
        if (sway.Length() > MaxSway) sway *= MaxSway / sway.Length();
    }

    protected override void Draw(Painter painter)
    {
        var (hip, shoulder) = (Hip + sway / 2, new Vector2(-0.06f, 1.22f) + sway);
        Panda.DrawLimb(painter, Panda.Fur, 0.2f, hip, new Vector2(0.24f, 0.66f) + sway / 3, Foot, Foot + new Vector2(0.12f, 0));
        Panda.DrawLimb(painter, Panda.Shirt, 0.5f, hip, shoulder);
        Panda.DrawLimb(painter, Panda.Fur, 0.17f, shoulder, new Vector2(0.2f, 0.95f) + sway / 2, Hand);
        Panda.DrawHead(painter, new Vector2(0.1f, 1.66f) + sway * 1.4f);
    }
}
