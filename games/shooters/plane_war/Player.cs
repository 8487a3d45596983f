namespace Whale.Shooters.PlaneWar;

/// <summary>The plane. The round ends when an enemy or an enemy's shot touches it.</summary>
public sealed class Player : Component
{
    GameManager game = null!;

    protected override void OnCreate()
    {
        game = World.Find<GameManager>()!;
        Land();
    }

    /// <summary>Removes the plane from the screen until a round begins.</summary>
    public void Land()
    {
        SetControls(isEnabled: false);
        this.StopTweens();
        (Node.Position2D, Node.UniformScale) = (PlayerMoving.Home, 0);
    }

    public void Appear()
    {
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Node.Get<PlayerShooting>()!.weaponPower = 1;
        SetControls(isEnabled: true);
    }

    void SetControls(bool isEnabled) => Node.Get<PlayerMoving>()!.IsEnabled = Node.Get<PlayerShooting>()!.IsEnabled = isEnabled;

    protected override void OnContactStart(Contact contact)
    {
        if (!game.IsPlaying || contact.OtherNode.Get<Enemy>() == null && contact.OtherNode.Get<Projectile>() is not { enemyBullet: true }) return;
        SetControls(isEnabled: false);
        ShakeScreen();
        Burst.ShowAt(game.Node, Node.Position, BurstLook.Puff, width: 8);
        this.StopTweens();
        this.ScaleTo(0, 0.5f).Ease(Ease.InBack);
        game.OnGameOver();
    }
}
