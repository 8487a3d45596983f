namespace Whale.TapGames.MissileDodge;

/// <summary>Faster than the plane, but it needs more room to turn. Two that meet blow each other up.</summary>
public sealed class MissileBehaviour : Component
{
    /// <summary>Units a second.</summary>
    const float speed = 5.6f;

    /// <summary>Degrees a second, when the plane is right beside it.</summary>
    const float rotationSpeed = 30;

    PlaneBehaviour target = null!;
    Body2D rb = null!;

    public void Chase(PlaneBehaviour plane)
    {
        target = plane;
        var way = plane.Node.Position2D - Node.Position2D;
        Node.Angle = MathF.Atan2(way.Y, way.X) * Angles.Degrees - 90;
        Sound.Play(Sounds.Whoosh);
    }

    protected override void OnCreate() => rb = Node.Get<Body2D>()!;

    protected override void OnFixedUpdate()
    {
        var up = Angles.Direction(Node.Angle + 90);
        rb.Velocity = up * speed;
        var direction = Vector2.Normalize(target.Node.Position2D - Node.Position2D);
        rb.Spin = !target.IsPlaying ? 0 : -rotationSpeed * (up.Y * direction.X - up.X * direction.Y);
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<PlaneBehaviour>() is { IsPlaying: true } plane) plane.GameOver(this);
        else if (contact.Node.Get<MissileBehaviour>() is { } other) other.BlowUp();
        else return;
        BlowUp();
    }

    void BlowUp()
    {
        Burst.At(Node.Parent!, Node.Position, BurstLook.Puff, width: 6);
        Burst.At(Node.Parent!, Node.Position, BurstLook.Stars, width: 6);
        Sound.Play(Sounds.Explosion);
        Node.Destroy();
    }
}
