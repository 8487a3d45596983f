namespace Whale.Runners.HillBike;

/// <summary>The panda on the bike. He sways when the bike speeds up, brakes or lands.</summary>
public sealed class Rider : Drawable
{
    /// <summary>Strength of the rider's sway when the bike's speed changes.</summary>
    const float SwayStrength = 0.03f;

    const float MaxSway = 0.16f;

    /// <summary>The higher this value, the faster the rider moves back to his place.</summary>
    const float ReturnSpeed = 6.3f;

    // Positions while the rider sits still.
    static readonly Vector2 Hip = new(-0.28f, 0.86f);
    static readonly Vector2 Knee = new(0.24f, 0.66f);
    static readonly Vector2 Foot = new(0.02f, 0.2f);
    static readonly Vector2 Shoulder = new(-0.06f, 1.22f);
    static readonly Vector2 Elbow = new(0.2f, 0.95f);
    static readonly Vector2 Hand = new(0.5f, 1.02f);
    static readonly Vector2 Head = new(0.1f, 1.66f);

    Vector2 previousVelocity;

    /// <summary>Offset of the rider's shoulders. The other parts move more or less than these.</summary>
    Vector2 sway;

    protected override void OnUpdate()
    {
        // In the demo, the bike has no body, and the rider sits still.
        if (Node.GetInParents<Body2D>() is not { } bike) return;
        var velocityChange = bike.Velocity - previousVelocity;
        previousVelocity = bike.Velocity;
        var localChange = Vector2.Transform(velocityChange, Quaternion.Inverse(Node.Rotation));
        // The rider sways against the change, and then moves back to his place.
        sway = (sway - localChange * SwayStrength) * MathF.Exp(-ReturnSpeed * Time.Delta);
        if (sway.Length() > MaxSway) sway *= MaxSway / sway.Length();
    }

    protected override void Draw(Painter painter)
    {
        var hip = Hip + sway / 2;
        var shoulder = Shoulder + sway;
        var toes = Foot + new Vector2(0.12f, 0);
        Panda.DrawLimb(painter, Panda.Fur, 0.2f, hip, Knee + sway / 3, Foot, toes);
        Panda.DrawLimb(painter, Panda.Shirt, 0.5f, hip, shoulder);
        Panda.DrawLimb(painter, Panda.Fur, 0.17f, shoulder, Elbow + sway / 2, Hand);
        Panda.DrawHead(painter, Head + sway * 1.4f);
    }
}
