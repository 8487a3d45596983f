namespace Whale.Shooters.RivalShooter;

/// <summary>A falling power-up that the ship can catch.</summary>
public sealed class FjPowerUp : Component
{
    public required FjPowerUpType powerUpType;

    protected override void OnCreate() => this.OnLeaveView(Node.Destroy);

    protected override void OnUpdate()
    {
        var speed = Node.GetInParents<FjEnemySpawner>()!.moveSpeed;
        Node.Position2D -= new Vector2(0, speed * Time.Delta);
    }

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<FjPlayerController>() is not { IsFlying: true } player) return;
        player.ApplyPowerUp(powerUpType);
        Sound.Play(Sounds.Gift);
        // The node of a power-up is named with a text for the player, such as "保护罩！" (a shield).
        var message = Node.Name;
        this.ShowFloatingText(message);
        this.ShowBurst(look: BurstLook.Bubbles);
        Node.Destroy();
    }
}
