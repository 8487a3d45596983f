namespace Whale.Jumps.BallPlatformer;

/// <summary>Not the ball, but a bomb on a post. The level is lost if the ball knocks the bomb to the ground.</summary>
public sealed class qmptSphere : Component
{
    public const float Radius = 0.36f;

    public required Action<Entity> Exploded;

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Tag == "Ground") Explosion();
    }

    void Explosion()
    {
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, Theme.Amber, width: 6);
        Sound.Play(Sounds.Explosion);
        ShakeScreen();
        Node.FadeTo(0, 0.2f).Then(Node.Destroy);
        Exploded(this);
        // Removes only this component, so that the bomb can't explode again while it fades out.
        Destroy();
    }
}
