namespace Whale.Shooters.PlanetDefence;

/// <summary>A bubble with a power-up. The player gets it by shooting the bubble before it disappears.</summary>
public sealed class bwxxPickup : Component
{
    /// <summary>Each hit increases the scale of the bubble by this much, until it bursts.</summary>
    const float ScaleStep = 0.2f;

    public required bwxxPickupType type;

    /// <summary>Number of hits until the bubble bursts.</summary>
    int health;

    protected override void OnStart()
    {
        var spawner = Node.GetInParents<bwxxPickupSpawner>()!;
        health = spawner.health;
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        After(spawner.timeAlive, Shrink);
    }

    void Shrink() => this.ScaleTo(0, 0.4f).Ease(Ease.In).Then(Node.Destroy);

    public void TakeDamage(int damage)
    {
        health -= damage;
        ShakeScreen(strength: 16);
        if (health <= 0)
        {
            ApplyPickup();
            return;
        }
        Node.UniformScale += ScaleStep;
        Sound.Play(Sounds.Hit);
        this.PunchScale();
    }

    void ApplyPickup()
    {
        var game = World.Find<bwxxGame>()!;
        switch (type)
        {
            case bwxxPickupType.PlanetShield:
                game.SetTempPlanetShield();
                break;
            case bwxxPickupType.Turret:
                game.SetTurret();
                break;
            case bwxxPickupType.SpeedFire:
                game.rocket.ActivateSpeedFire();
                break;
        }
        Sound.Play(Sounds.Gift);
        this.ShowFloatingText(Node.Name); // The names in Templates are texts for the player.
        this.ShowBurst(look: BurstLook.Bubbles);
        Node.Destroy();
    }
}
