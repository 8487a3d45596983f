namespace Whale.TapGames.MissileDodge;

/// <summary>A missile that flies to the point where the plane will be.</summary>
public sealed class MissileBehaviour : Component
{
    /// <summary>Units per second.</summary>
    const float speed = 5.4f;

    /// <summary>Maximum rotation speed of the missile, in degrees per second.</summary>
    const float rotationSpeed = 30;

    /// <summary>Missiles predict the plane's path for at most this many seconds.</summary>
    const float ForesightSeconds = 6;

    /// <summary>A missile notices a turn of the plane only after about this many seconds, so that a late turn can save the plane.</summary>
    const float DoubtSeconds = 1.5f;

    PlaneBehaviour target = null!;
    Body2D rb = null!;

    /// <summary>Smoothed rotation speed of the plane, in degrees per second.</summary>
    float turn;

    public void Chase(PlaneBehaviour plane)
    {
        target = plane;
        var offset = plane.Node.Position2D - Node.Position2D;
        Node.LocalAngle = Angles.FromDirection(offset) - 90;
        Sound.Play(Sounds.Whoosh);
    }

    protected override void OnCreate() => rb = Node.Get<Body2D>()!;

    protected override void OnFixedUpdate()
    {
        var up = Angles.Direction(Node.LocalAngle + 90);
        rb.Velocity = up * speed;
        turn = float.Lerp(turn, target.Spin, Time.FixedStep / DoubtSeconds);
        var direction = Vector2.Normalize(MeetingPoint() - Node.Position2D);
        rb.AngularVelocity = !target.IsPlaying ? 0 : -rotationSpeed * (up.Y * direction.X - up.X * direction.Y);
    }

    /// <summary>
    /// Returns the point where the missile would meet the plane if the plane kept turning as it does now. Missiles fly there, so that the
    /// plane can't escape by flying in circles.
    /// </summary>
    Vector2 MeetingPoint()
    {
        const float step = 0.1f;
        var (position, angle) = (target.Node.Position2D, target.Node.LocalAngle + 90);
        for (var seconds = 0f; seconds < ForesightSeconds && Vector2.Distance(position, Node.Position2D) > speed * seconds; seconds += step)
        {
            angle += turn * step;
            position += Angles.Direction(angle) * PlaneBehaviour.speed * step;
        }
        return position;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<PlaneBehaviour>() is { IsPlaying: true } plane) plane.GameOver(this);
        else if (contact.OtherNode.Get<MissileBehaviour>() is { } other) other.BlowUp();
        else return;
        BlowUp();
    }

    /// <summary>Explodes. The missile stays visible for a moment, but doesn't collide with anything any more.</summary>
    void BlowUp()
    {
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, width: 6);
        Sound.Play(Sounds.Explosion);
        Node.Get<Body2D>()!.Velocity = default;
        Node.FadeTo(0, 0.2f).Then(Node.Destroy);
        Destroy();
    }
}
