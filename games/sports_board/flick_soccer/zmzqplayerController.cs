namespace Whale.SportsBoard.FlickSoccer;

/// <summary>One of a team's discs. The player pulls it back and lifts the finger, which launches it as from a slingshot.</summary>
public sealed class zmzqplayerController : Component
{
    public const float Radius = 1.2f;

    /// <summary>A drag of this length, in world units, gives the disc its maximum speed.</summary>
    const float maxDistance = 3;

    /// <summary>A shorter drag does nothing.</summary>
    const float MinDragLength = 0.75f;

    /// <summary>Impulse of a flick for each unit by which the disc was pulled.</summary>
    const float ImpulsePerUnit = 9;

    /// <summary>With this power, a team would flick its discs twice as hard as with a power of 0.</summary>
    const float PowerForDoubleImpulse = 35;

    public required Picture look;
    public required Picture selectionCircle;

    zmzqGlobalGameManager match = null!;
    zmzqPlayerAI team = null!; // Despite the name of the type, a person may play this team.
    AimArrow aim = null!;
    Body2D body = null!;
    bool isDragged;

    /// <summary>Position in the world at which the finger came down.</summary>
    Vector2 pressPosition;

    Vector2 FingerPosition => World.Pointer.PositionInWorld;

    /// <summary>Offset from the disc to the finger.</summary>
    Vector2 DragOffset => FingerPosition - Node.Position2D;

    /// <summary>
    /// Whether the child has pulled the disc far enough for a flick. The finger itself also has to move, so that a tap on the edge of the disc
    /// does nothing.
    /// </summary>
    bool IsPulled => DragOffset.Length() >= MinDragLength && Vector2.Distance(pressPosition, FingerPosition) >= MinDragLength;

    bool MayBeFlicked => team.isHuman && isInPlace && match.MayShoot(team);

    /// <summary>Whether the disc has arrived at its position. <see cref="goToPosition"/> disables its collider until then.</summary>
    public bool isInPlace => Node.Get<CircleCollider>()!.IsEnabled;

    protected override void OnCreate()
    {
        match = Node.GetInParents<zmzqGlobalGameManager>()!;
        team = Node.GetInParents<zmzqPlayerAI>()!;
        body = Node.Get<Body2D>()!;
        aim = match.aim;
    }

    protected override void OnPointerPress()
    {
        // A kinematic disc is on the way to its position, or is the goalkeeper of a penalty shoot-out. It doesn't react at all.
        if (body.Type == BodyType.Kinematic) return;

        isDragged = MayBeFlicked;
        pressPosition = FingerPosition;
        Sound.Play(isDragged ? Sounds.Click : Sounds.Tick);
        if (isDragged) look.PunchScale();
        else look.Shake(0.15f);
    }

    protected override void OnPointerRelease()
    {
        if (!isDragged) return;
        isDragged = false;
        aim.Hide();

        if (!IsPulled || !MayBeFlicked || Input.IsInterrupted) return;
        var drag = DragOffset;
        var pullDistance = MathF.Min(drag.Length(), maxDistance);
        var powerFactor = 1 + team.settings.Power / PowerForDoubleImpulse;
        var impulse = ImpulsePerUnit * pullDistance * powerFactor;
        Flick(-Vector2.Normalize(drag) * impulse);
    }

    public void Flick(Vector2 impulse)
    {
        body.AddImpulse(impulse);
        Sound.Play(Sounds.Whoosh);
        team.CountFlick(impulse.Length());
        match.managePostShoot(team);
    }

    /// <summary>Moves the disc to a position. It doesn't collide with anything on the way.</summary>
    /// <param name="speed">Despite the name, the distance doesn't matter: the disc always arrives after 1 / speed seconds.</param>
    public void goToPosition(Vector2 position, float speed)
    {
        this.StopTweens();
        SetSolid(false);
        var seconds = 1 / speed;
        this.MoveToLocal(position, seconds).Ease(Ease.Smooth).Then(() => SetSolid(true));
    }

    void SetSolid(bool isSolid)
    {
        Node.Get<CircleCollider>()!.IsEnabled = isSolid;
        body.Type = isSolid ? BodyType.Dynamic : BodyType.Kinematic;
    }

    protected override void OnUpdate()
    {
        selectionCircle.Node.IsActive = match.MayShoot(team);
        selectionCircle.Node.UniformScale = 1 + 0.06f * MathF.Sin(Time.AnimationNow * 6);
        if (isDragged) ShowAim();
    }

    void ShowAim()
    {
        if (!IsPulled || !MayBeFlicked)
        {
            aim.Hide();
            return;
        }
        var drag = DragOffset;
        var length = drag.Length();
        var fractionOfMaximum = MathF.Min(length, maxDistance) / maxDistance;
        aim.Show(Node.Position2D, -drag / length, fractionOfMaximum, team.settings.Aim);
    }
}
