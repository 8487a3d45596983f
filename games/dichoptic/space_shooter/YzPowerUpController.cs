namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A falling power-up. Catching it makes the ship stronger for a while.</summary>
public sealed class YzPowerUpController : Component
{
    /// <summary>The word means "acceleration".</summary>
    public const string PowerUpTag = "jiasu";

    public required PowerUpType powerUpType;

    protected override void OnCreate()
    {
        Node.Tag = PowerUpTag;
        var speed = Node.GetInParents<YzGameManager>()!.moveSpeed;
        Node.Add(new StraightFlight { Velocity = new(0, -speed) });
    }

    public void ApplyEffect(YzPlayerController player)
    {
        player.Activate(powerUpType);
        Sound.Play(Sounds.LevelUp);
        var nameForPlayer = Node.Name; // set by the template
        player.ShowFloatingText(nameForPlayer);
        Node.Destroy();
    }
}
