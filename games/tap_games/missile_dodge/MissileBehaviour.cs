namespace Whale.TapGames.MissileDodge;

/// <summary>A missile that flies to the point where the plane will be.</summary>
public sealed class MissileBehaviour : Component
{
    /// <summary>Missiles predict the plane's path for at most this many seconds.</summary>
    const float MaxPredictionSeconds = 6;

    /// <summary>A missile notices a turn of the plane only after about this many seconds, so that a late turn can save the plane.</summary>
    const float NoticeSeconds = 1.5f;

    /// <summary>Units per second. A plane that is only half as fast can't escape.</summary>
    public float speed = 5.4f;

    /// <summary>Maximum rotation speed of the missile, in degrees per second.</summary>
    public float rotationSpeed = 30;

    PlaneBehaviour target = null!;
    Body2D rb = null!;

    /// <summary>Smoothed rotation speed of the plane, in degrees per second.</summary>
    float planeTurnSpeed;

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
        var flightDirection = Angles.Direction(Node.LocalAngle + 90);
        rb.Velocity = flightDirection * speed;
        planeTurnSpeed = float.Lerp(planeTurnSpeed, target.TurnSpeed, Time.FixedStep / NoticeSeconds);

        var meetingDirection = Vector2.Normalize(MeetingPoint() - Node.Position2D);
        // The sine of the angle from the flight direction to the meeting point. Like the angle, it is positive to the left.
        var sineOfTurn = flightDirection.X * meetingDirection.Y - flightDirection.Y * meetingDirection.X;
        rb.AngularVelocity = target.IsPlaying ? rotationSpeed * sineOfTurn : 0;
    }

    /// <summary>
    /// Returns the point where the missile would meet the plane if the plane kept turning as it does now. Missiles fly there, so that the
    /// plane can't escape by flying in circles.
    /// </summary>
    Vector2 MeetingPoint()
    {
        const float stepSeconds = 0.1f;
        var planePosition = target.Node.Position2D;
        var planeAngle = target.Node.LocalAngle + 90;
        for (var seconds = 0f; seconds < MaxPredictionSeconds; seconds += stepSeconds)
        {
            var missileRange = speed * seconds;
            if (Vector2.Distance(planePosition, Node.Position2D) <= missileRange) break;
            planeAngle += planeTurnSpeed * stepSeconds;
            planePosition += Angles.Direction(planeAngle) * target.speed * stepSeconds;
        }
        return planePosition;
    }

    protected override void OnContactStart(Contact contact)
    {
        // After an explosion, the node stays for a moment, but without its MissileBehaviour. Such a missile can't hit anything any more.
        var plane = contact.OtherNode.Get<PlaneBehaviour>();
        var otherMissile = contact.OtherNode.Get<MissileBehaviour>();
        if (plane && plane.IsPlaying) plane.GameOver(this);
        else if (otherMissile) otherMissile.BlowUp();
        else return;
        BlowUp();
    }

    /// <summary>Explodes. The missile stays visible for a moment, but doesn't collide with anything any more.</summary>
    void BlowUp()
    {
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, width: 6);
        Sound.Play(Sounds.Explosion);
        rb.Velocity = default;
        Node.FadeTo(0, 0.2f).Then(Node.Destroy);
        Destroy(); // removes only this component, not its node
    }
}
