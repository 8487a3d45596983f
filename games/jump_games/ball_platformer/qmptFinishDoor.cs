namespace Whale.Jumps.BallPlatformer;

/// <summary>The door at the end of a level. The level is won when the ball touches the open door.</summary>
public sealed class qmptFinishDoor : Component
{
    /// <summary>Seconds that the ball takes to disappear into the door.</summary>
    const float EnterSeconds = 0.5f;

    public required Action Won;

    /// <summary>Whether the ball is already in the door.</summary>
    bool m_HasTriggered;

    public bool m_IsOpen { get; private set; } = true;

    public void ToggleDoor()
    {
        m_IsOpen = !m_IsOpen;
        Node.Get<Picture>()!.Art = m_IsOpen ? Props.OpenDoor : Props.ClosedDoor;
        this.PunchScale();
        Sound.Play(Sounds.Door);
    }

    /// <summary>Lets the ball in if the door is open. A ball that waits at the closed door gets in as soon as the door opens.</summary>
    protected override void OnContact(Contact contact)
    {
        if (!m_IsOpen || m_HasTriggered) return;
        if (contact.OtherNode.Get<qmptPlayer>() is not { } ball) return;
        m_HasTriggered = true;
        ball.IsEnabled = false;
        ball.Node.Get<Body2D>()!.Type = BodyType.Kinematic;
        // The ball and the door have the same parent.
        ball.MoveToLocal(Node.LocalPosition2D, EnterSeconds);
        ball.ScaleTo(0, EnterSeconds).Then(Won);
    }
}
