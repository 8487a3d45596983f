namespace Whale.Shooters.BlockShooter;

/// <summary>A power-up that sinks. After catching it, the whale shoots better for a while.</summary>
public sealed class BlPowerUp : Component
{
    const float effectDuration = 20;

    PowerUpType type;

    public void SetType(PowerUpType kind)
    {
        type = kind;
        this.SetPicture(type switch
        {
            PowerUpType.DoubleBullet => Props.DoubleBullet,
            PowerUpType.SpeedBullet => Props.SpeedBullet,
            _ => Props.LaserBullet,
        });
        this.OnLeaveView(Node.Destroy);
    }

    protected override void OnUpdate()
    {
        if (World.Find<BlGameManager>() is { IsPlaying: true })
            Node.Position2D -= new Vector2(0, BlBlockManager.powerUpFallSpeed * Time.Delta);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<BlPlayerController>() == null) return;
        World.Find<BlBulletManager>()!.Enable(type, effectDuration);
        Sound.Play(Sounds.Gift);
        this.ShowFloatingText(type switch
        {
            PowerUpType.DoubleBullet => "两股水！",
            PowerUpType.SpeedBullet => "喷得更快！",
            _ => "力气更大！",
        });
        this.ShowBurst(look: BurstLook.Bubbles);
        Node.Destroy();
    }
}
