namespace Whale.Jumps.BallPlatformer;

/// <summary>A power-up that changes the ball for a while. It respawns when its effect ends.</summary>
public sealed class qmptPowerUp : Component
{
    /// <summary>Size of a ball that has shrunk, relative to its usual size.</summary>
    const float ShrunkScale = 0.5f;

    /// <summary>Size of a ball that has grown, relative to its usual size.</summary>
    const float GrownScale = 1.5f;

    public required PowerUpType powerUpType;
    public required qmptGameControl Game { get; init; }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<qmptPlayer>() is not { } ball) return;
        switch (powerUpType)
        {
            case PowerUpType.Speed: ball.ApplySpeedBoost(); break;
            case PowerUpType.Jump: ball.ApplyJumpBoost(); break;
            case PowerUpType.Shrink: ball.ApplySizeChange(ShrunkScale); break;
            case PowerUpType.Grow: ball.ApplySizeChange(GrownScale); break;
        }
        Sound.Play(Sounds.Coin);
        this.ShowBurst();
        Node.Get<Collider>()!.IsEnabled = false;
        this.ScaleTo(0, 0.2f);
        After(Game.powerUpDuration, Respawn);
    }

    void Respawn()
    {
        Node.Get<Collider>()!.IsEnabled = true;
        this.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
    }
}
