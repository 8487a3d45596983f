namespace Whale.Dichoptic.Tadpole;

/// <summary>The tadpole, which the child drags to a frog.</summary>
public sealed class XxTadpoleController : Component
{
    public Node tail;

    XxGameManager gameManager = null!;
    bool isDragging;

    /// <summary>
    /// Whether the tadpole is swimming back to its start, or has found its mother. In both cases, it ignores touches and frogs.
    /// </summary>
    bool isGoingHome;

    /// <summary>Offset of the tadpole from the finger.</summary>
    Vector2 offset;

    Vector2 Finger => World.Pointer.ScreenToWorld(Input.PointerPosition);

    public void SetOut(XxGameManager game, Art look)
    {
        gameManager = game;
        Node.FindChild("Look")!.SetPicture(look);
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        tail.LocalAngle = -14;
        tail.TurnBy(28, 0.35f).Ease(Ease.InOut).PingPong().Repeat();
    }

    protected override void OnPointerPress()
    {
        if (isGoingHome) return;
        (isDragging, offset) = (true, Node.Position2D - Finger);
        Node.PunchScale(1.15f);
        Sound.Play(Sounds.Pop);
    }

    /// <summary>Shows the child that the tadpole can be dragged.</summary>
    public void Wriggle()
    {
        Sound.Play(Sounds.Pop);
        Node.PunchScale(1.4f).Repeat(2);
        Node.Shake(0.5f, 0.7f);
    }

    protected override void OnPointerDrag()
    {
        if (!isDragging) return;
        Node.Position2D = Finger + offset;
        this.KeepInView();
    }

    protected override void OnPointerRelease() => isDragging = false;

    protected override void OnContactStart(Contact contact)
    {
        if (!isGoingHome && contact.OtherNode.Get<XxFrogController>() is { } frog) gameManager.HandleFrogCollision(this, frog);
    }

    public void SwimTo(Vector3 position)
    {
        (isDragging, isGoingHome) = (false, true);
        Node.MoveToLocal(position.XY(), 0.5f).Ease(Ease.InOut).Then(() => isGoingHome = false);
    }

    public void Stay()
    {
        (isDragging, isGoingHome) = (false, true);
        this.ShowBurst(Theme.Pink);
    }
}
