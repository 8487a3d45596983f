namespace Whale.Jumps.BallPlatformer;

/// <summary>A floor button that moves a platform, or opens and closes the door.</summary>
public sealed class qmptFloorButton : Component
{
    const float PressSeconds = 0.08f;

    public required qmptGameControl Game { get; init; }

    /// <summary>The platform that slides while the ball lies on the button, or null.</summary>
    public qmptPlatformSlider? m_PlatformToSlide { get; init; }

    /// <summary>The door that opens and closes, or null.</summary>
    public qmptFinishDoor? m_FinishDoor { get; init; }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<qmptPlayer>() == null) return;
        Node.FindChild("Look")!.MoveToLocal(new(0, -Game.m_PressDepth), PressSeconds);
        Sound.Play(Sounds.Click);
        if (m_PlatformToSlide) m_PlatformToSlide.StartSlideLoop();
        if (m_FinishDoor) m_FinishDoor.ToggleDoor();
    }

    protected override void OnContactEnd(Contact contact)
    {
        if (contact.OtherNode.Get<qmptPlayer>() == null) return;
        Node.FindChild("Look")!.MoveToLocal(default, PressSeconds);
        if (m_PlatformToSlide) m_PlatformToSlide.StopSlide();
    }
}
