namespace Whale.Dichoptic.SpaceShooter;

/// <summary>A falling power-up. Catching it makes the ship stronger for a while.</summary>
public sealed class YzPowerUpController : Component
{
    /// <summary>The word means "acceleration".</summary>
    public const string PowerUpTag = "jiasu";

    /// <summary>Units per second.</summary>
    public float moveSpeed = 3;

    public required PowerUpType powerUpType;

    protected override void OnCreate()
    {
        Node.Tag = PowerUpTag;
        Node.Add(new StraightFlight { Velocity = new(0, -moveSpeed) });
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
