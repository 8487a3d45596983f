namespace Whale.Runners.HillBike;

/// <summary>The panda after a fall. He bounces like a ball, sits up and sees stars.</summary>
public sealed class FallenPanda : Drawable
{
    /// <summary>The panda stops rolling when he is slower than this many units per second.</summary>
    const float MinRollingSpeed = 2.5f;

    /// <summary>Only this many bounces can be heard and seen.</summary>
    const int MaxBounces = 5;

    const int StarCount = 4;

    static readonly Art Star = Art.Emoji("star");

    /// <summary>Seconds since the fall.</summary>
    float age;

    int bounces;

    Body2D Body => Node.Get<Body2D>()!;

    /// <summary>Whether the panda has stopped rolling, and sees stars.</summary>
    bool IsDizzy => Body.Velocity.Length() < MinRollingSpeed && bounces > 0;

    /// <summary>Throws the panda off a bike.</summary>
    public void Fly(Body2D bike)
    {
        age = 0;
        bounces = 0;
        var saddleOffset = Vector3.Transform(new(0, 1, 0), bike.Node.Rotation);
        Node.Position = bike.Node.Position + saddleOffset + Vector3.UnitY * 0.4f;
        Node.LocalAngle = bike.Node.LocalAngle;
        Node.Show();
        Body.Velocity = new(bike.Velocity.X * 0.7f + 2, 8);
        Body.AngularVelocity = -500;
    }

    protected override void OnUpdate()
    {
        age += Time.Delta;
        if (!IsDizzy) return;
        // Rotates the panda upright, in the shorter direction.
        var angleToUpright = Node.LocalAngle > 180 ? 360 - Node.LocalAngle : -Node.LocalAngle;
        Body.AngularVelocity = angleToUpright * 5;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Tag != "Rideable") return;
        bounces++;
        if (bounces > MaxBounces) return;
        // Each bounce sounds lower than the one before.
        var pitch = 7 - bounces;
        Sound.Play(Sounds.Bounce(pitch));
        Burst.ShowAt(World.SceneRoot, contact.Point, BurstLook.Puff, Theme.White, width: 2);
    }

    protected override void Draw(Painter painter)
    {
        // The arms and legs swing until the panda sits.
        var swing = IsDizzy ? 0 : MathF.Sin(age * 18) * 0.2f;
        // Each leg leads from the hip to the knee and the foot.
        Panda.DrawLimb(painter, Panda.Fur, width: 0.2f, new(-0.12f, -0.3f), new(-0.25f, -0.5f - swing), new(0.1f, -0.55f - swing));
        Panda.DrawLimb(painter, Panda.Fur, width: 0.2f, new(0.12f, -0.3f), new(0.3f, -0.5f + swing), new(0.6f, -0.5f + swing));
        // The body, and the arms from the shoulder to the hand.
        Panda.DrawLimb(painter, Panda.Shirt, width: 0.5f, new(0, -0.25f), new(0, 0.1f));
        Panda.DrawLimb(painter, Panda.Fur, width: 0.17f, new(-0.15f, 0.1f), new(-0.5f, swing));
        Panda.DrawLimb(painter, Panda.Fur, width: 0.17f, new(0.15f, 0.1f), new(0.5f, -swing));
        Panda.DrawHead(painter, new(0, 0.55f));
        if (IsDizzy) DrawStars(painter);
    }

    /// <summary>Draws stars that circle above the head. Those in front are larger and lower.</summary>
    void DrawStars(Painter painter)
    {
        for (var i = 0; i < StarCount; i++)
        {
            var direction = Angles.Direction(age * 200 + i * 360f / StarCount);
            var position = new Vector2(direction.X * 0.75f, 1.2f + direction.Y * 0.16f);
            painter.Draw(Star, Rect.Around(position, new(0.3f - direction.Y * 0.06f)));
        }
    }
}
