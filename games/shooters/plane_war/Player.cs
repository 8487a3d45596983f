namespace Whale.Shooters.PlaneWar;

/// <summary>The plane. The round ends when an enemy or an enemy's shot touches it.</summary>
public sealed class Player : Component
{
    GameManager game = null!;

    protected override void OnCreate()
    {
        game = World.Find<GameManager>()!;
        Disappear();
    }

    /// <summary>Removes the plane from the screen until a round begins.</summary>
    public void Disappear()
    {
        SetControls(isEnabled: false);
        this.StopTweens();
        Node.Position2D = PlayerMoving.Home;
        Node.UniformScale = 0;
    }

    public void Appear()
    {
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Node.Get<PlayerShooting>()!.ResetPower();
        SetControls(isEnabled: true);
    }

    void SetControls(bool isEnabled)
    {
        Node.Get<PlayerMoving>()!.IsEnabled = isEnabled;
        Node.Get<PlayerShooting>()!.IsEnabled = isEnabled;
    }

    protected override void OnContactStart(Contact contact)
    {
        var isEnemy = contact.OtherNode.Get<Enemy>() != null;
        var isEnemyBullet = contact.OtherNode.Get<Projectile>() is { enemyBullet: true };
        if (game.IsPlaying && (isEnemy || isEnemyBullet)) Crash();
    }

    void Crash()
    {
        SetControls(isEnabled: false);
        ShakeScreen();
        Burst.ShowAt(game.Node, Node.Position, BurstLook.Puff, width: 8);
        this.StopTweens();
        this.ScaleTo(0, 0.5f).Ease(Ease.InBack);
        game.OnGameOver();
    }
}
