namespace Whale.Runners.HillBike;

/// <summary>The panda after a fall. He bounces like a ball, sits up and sees stars.</summary>
public sealed class Tumbler : Drawable
{
    /// <summary>The panda stops rolling when he is slower than this many units per second.</summary>
    const float Slow = 2.5f;

    const int Stars = 4;

    static readonly Art Star = Art.Emoji("star");

    float age;
    int bounces;

    Body2D Body => Node.Get<Body2D>()!;
    bool IsDizzy => Body.Velocity.Length() < Slow && bounces > 0;

    /// <summary>Throws the panda off a bike.</summary>
    public void Fly(Body2D bike)
    {
        (age, bounces) = (0, 0);
        Node.Position = bike.Node.Position + Vector3.Transform(new(0, 1, 0), bike.Node.Rotation) + Vector3.UnitY * 0.4f;
        Node.LocalAngle = bike.Node.LocalAngle;
        Node.Show();
        (Body.Velocity, Body.AngularVelocity) = (new(bike.Velocity.X * 0.7f + 2, 8), -500);
    }

    protected override void OnUpdate()
    {
        age += Time.Delta;
        if (IsDizzy) Body.AngularVelocity = (Node.LocalAngle > 180 ? 360 - Node.LocalAngle : -Node.LocalAngle) * 5;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Tag != "Rideable" || ++bounces > 5) return;
        Sound.Play(Sounds.Bounce(7 - bounces));
        Burst.ShowAt(World.SceneRoot, contact.Point, BurstLook.Puff, Theme.White, 2);
    }

    protected override void Draw(Painter painter)
    {
        var swing = IsDizzy ? 0 : MathF.Sin(age * 18) * 0.2f;
        Panda.DrawLimb(painter, Panda.Fur, 0.2f, new(-0.12f, -0.3f), new(-0.25f, -0.5f - swing), new(0.1f, -0.55f - swing));
        Panda.DrawLimb(painter, Panda.Fur, 0.2f, new(0.12f, -0.3f), new(0.3f, -0.5f + swing), new(0.6f, -0.5f + swing));
        Panda.DrawLimb(painter, Panda.Shirt, 0.5f, new(0, -0.25f), new(0, 0.1f));
        Panda.DrawLimb(painter, Panda.Fur, 0.17f, new(-0.15f, 0.1f), new(-0.5f, swing));
        Panda.DrawLimb(painter, Panda.Fur, 0.17f, new(0.15f, 0.1f), new(0.5f, -swing));
        Panda.DrawHead(painter, new(0, 0.55f));
        if (!IsDizzy) return;
        for (var i = 0; i < Stars; i++)
        {
            var direction = Angles.Direction(age * 200 + i * 360f / Stars);
            painter.Draw(Star, Rect.Around(new(direction.X * 0.75f, 1.2f + direction.Y * 0.16f), new(0.3f - direction.Y * 0.06f)));
        }
    }
}
