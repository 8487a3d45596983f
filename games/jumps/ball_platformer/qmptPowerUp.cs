namespace Whale.Jumps.BallPlatformer;

/// <summary>Changes the ball for a while.</summary>
public sealed class qmptPowerUp : Component
{
    const float Shrunk = 0.5f;

    public required PowerUpType powerUpType;

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<qmptPlayer>() is not { } ball) return;
        if (powerUpType == PowerUpType.Shrink) ball.ApplySizeChange(Shrunk);
        else ball.ApplyJumpBoost();
        Sound.Play(Sounds.Coin);
        this.Burst();
        Node.Destroy();
    }
}
