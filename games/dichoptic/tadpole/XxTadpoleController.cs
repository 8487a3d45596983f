namespace Whale.Dichoptic.Tadpole;

/// <summary>The tadpole, which the child drags to a frog.</summary>
public sealed class XxTadpoleController : Component
{
    /// <summary>Maximum angle of the tail to each side, in degrees.</summary>
    const float MaxTailAngle = 14;

    /// <summary>A finger that holds the tadpole still for this many seconds has the same effect as one that lets go.</summary>
    const float RestSeconds = 0.5f;

    /// <summary>The finger counts as still while the tadpole moves by less than this distance.</summary>
    const float RestTolerance = 0.3f;

    public Node tail;

    XxGameManager gameManager = null!;
    bool isDragging;

    /// <summary>The finger has held the tadpole near this position for <see cref="secondsAtRest"/>.</summary>
    Vector2 restPosition;

    float secondsAtRest;

    /// <summary>
    /// Whether the tadpole is swimming back to its start, or has found its mother. In both cases, it ignores touches.
    /// </summary>
    bool ignoresPlayer;

    /// <summary>Offset of the tadpole from the finger.</summary>
    Vector2 offset;

    Vector2 FingerPosition => World.Pointer.PositionInWorld;

    public void Appear(XxGameManager game, Art look)
    {
        gameManager = game;
        Node.FindChild("Look")!.SetPicture(look);
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        tail.LocalAngle = -MaxTailAngle;
        tail.TurnBy(2 * MaxTailAngle, 0.35f).Ease(Ease.InOut).PingPong().Repeat();
    }

    protected override void OnPointerPress()
    {
        if (ignoresPlayer) return;
        isDragging = true;
        offset = Node.Position2D - FingerPosition;
        StartRest();
        Node.PunchScale(1.15f);
        Sound.Play(Sounds.Pop);
    }

    protected override void OnPointerDrag()
    {
        if (!isDragging) return;
        Node.Position2D = FingerPosition + offset;
        this.KeepInView();
    }

    protected override void OnUpdate()
    {
        if (!isDragging) return;
        secondsAtRest += Time.Delta;
        if (Vector2.Distance(Node.Position2D, restPosition) > RestTolerance) StartRest();
        if (secondsAtRest >= RestSeconds) MeetFrog();
    }

    void StartRest()
    {
        restPosition = Node.Position2D;
        secondsAtRest = 0;
    }

    protected override void OnPointerRelease()
    {
        if (isDragging && !Input.IsInterrupted) MeetFrog();
        isDragging = false;
    }

    /// <summary>
    /// Brings the tadpole to the frog on whose leaf it lies, if there is one. Frogs that it passes on the way don't count, because hardly any
    /// child drags in a straight line.
    /// </summary>
    void MeetFrog()
    {
        // The colliders of the frogs don't overlap, so the tadpole can't meet two.
        foreach (var collider in World.Physics2D.OverlapPoint(Node.Position2D))
            if (collider.Node.Get<XxFrogController>() is { } frog) gameManager.HandleFrogCollision(this, frog);
    }

    /// <summary>Shows the child that the tadpole can be dragged.</summary>
    public void Wriggle()
    {
        Sound.Play(Sounds.Pop);
        Node.PunchScale(1.4f).Repeat(2);
        Node.Shake(0.5f, 0.7f);
    }

    /// <summary>Makes the tadpole swim back to its start. After that, the child has to touch it again to drag it.</summary>
    public void SwimBackTo(Vector3 start)
    {
        isDragging = false;
        ignoresPlayer = true;
        Node.MoveToLocal(start.XY(), 0.5f).Ease(Ease.InOut).Then(() => ignoresPlayer = false);
    }

    public void StayWithMother()
    {
        isDragging = false;
        ignoresPlayer = true;
        this.ShowBurst(Theme.Pink);
    }
}
