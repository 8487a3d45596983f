namespace Whale.Jumps.BallPlatformer;

/// <summary>A floor button that moves a platform, or opens and closes the door.</summary>
public sealed class qmptFloorButton : Component
{
    const float m_PressDepth = 0.16f;

    public qmptPlatformSlider? m_PlatformToSlide { get; init; }
    public qmptFinishDoor? m_FinishDoor { get; init; }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<qmptPlayer>() == null) return;
        Node.FindChild("Look")!.MoveToLocal(new(0, -m_PressDepth), 0.08f);
        Sound.Play(Sounds.Click);
        if (m_PlatformToSlide) m_PlatformToSlide.StartSlideLoop();
        if (m_FinishDoor) m_FinishDoor.ToggleDoor();
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (contact.OtherNode.Get<qmptPlayer>() == null) return;
        Node.FindChild("Look")!.MoveToLocal(default, 0.08f);
        if (m_PlatformToSlide) m_PlatformToSlide.StopSlide();
    }
}
