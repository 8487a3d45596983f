namespace Whale.Shooters.BlockShooter;

/// <summary>A power-up that sinks. After catching it, the whale shoots better for a while.</summary>
public sealed class BlPowerUp : Component
{
    /// <summary>Seconds for which the whale shoots better.</summary>
    public float effectDuration = 20;

    PowerUpType type;

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);

    public void SetType(PowerUpType newType)
    {
        type = newType;
        this.SetPicture(type switch
        {
            PowerUpType.DoubleBullet => Props.DoubleDropPowerUp,
            PowerUpType.SpeedBullet => Props.FastDropPowerUp,
            _ => Props.StrongDropPowerUp,
        });
    }

    protected override void OnUpdate()
    {
        if (World.Find<BlGameManager>() is not { IsPlaying: true } game) return;
        Node.Position2D -= new Vector2(0, game.blockManager.powerUpFallSpeed * Time.Delta);
    }

    protected override void OnContactStart(Contact contact)
    {
        var isWhale = contact.OtherNode.Get<BlPlayerController>() != null;
        if (!isWhale) return;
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
