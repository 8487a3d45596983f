namespace Whale.SportsBoard.Basketball;

/// <summary>The zone in the ring. A ball counts when it comes from above.</summary>
public sealed class tlBasket : Component
{
    const float minDownwardSpeed = 0.1f;

    public Picture net;

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<tlBasketball>() is not { HasScored: false } ball) return;
        if (ball.body.Velocity.Y > -minDownwardSpeed || ball.Node.Position2D.Y < Node.Position2D.Y) return;
        ball.Score(Node.Position2D);
        Sound.Play(Sounds.Net);
        net.ScaleTo(new Vector3(0.85f, 1.25f, 1), 0.15f).Delay(0.15f).Swing();
        Node.Burst(Theme.Yellow, BurstLook.Stars);
    }
}
