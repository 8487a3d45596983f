namespace Whale.Dichoptic.Tadpole;

/// <summary>The tadpole, which the child drags to a frog.</summary>
public sealed class XxTadpoleController : Component
{
    /// <summary>Maximum angle of the tail to each side, in degrees.</summary>
    const float MaxTailAngle = 14;

    /// <summary>
    /// Offset by which the guide hand drags the tadpole, in screen points. It ends below the frogs, so that it doesn't reveal the mother.
    /// </summary>
    static readonly Vector2 GuideDrag = new(0, 150);

    public Node tail;

    XxGameManager gameManager = null!;
    bool isDragging;

    /// <summary>
    /// Whether the tadpole is swimming back to its start, or has found its mother. In both cases, it ignores touches.
    /// </summary>
    bool ignoresPlayer;

    /// <summary>Whether the child has touched a frog, and not the tadpole since then.</summary>
    bool needsGuide;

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
        needsGuide = false;
        offset = Node.Position2D - FingerPosition;
        Node.PunchScale(1.15f);
        Sound.Play(Sounds.Pop);
    }

    protected override void OnPointerDrag()
    {
        if (!isDragging) return;
        Node.Position2D = FingerPosition + offset;
        this.KeepInView();
    }

    protected override void OnPointerRelease() => isDragging = false;

    /// <summary>Meets a frog as soon as the tadpole touches her or her leaf, even if the child is still dragging.</summary>
    protected override void OnUpdate()
    {
        if (ignoresPlayer) return;
        if (needsGuide) gameManager.ShowGuideHand(this, drag: GuideDrag);
        // The colliders of the frogs don't overlap, so the tadpole can't meet two.
        foreach (var collider in World.Physics2D.OverlapPoint(Node.Position2D))
            if (collider.Node.Get<XxFrogController>() is { } frog) gameManager.HandleFrogCollision(this, frog);
    }

    /// <summary>Makes the tadpole wriggle, and lets the guide hand show how to drag it.</summary>
    public void AskForDrag()
    {
        needsGuide = true;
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
