namespace Whale.Shooters.PlanetDefence;

/// <summary>Creates a pickup now and then, on the opposite side of the planet from the rocket.</summary>
public sealed class bwxxPickupSpawner : Component
{
    /// <summary>Highest vertical position at which a pickup appears. Further up, the clock would hide it.</summary>
    const float MaxY = 3;

    // Shortest and longest time between two pickups, in seconds.
    public float pickupMinSpawnTime = 8;
    public float pickupMaxSpawnTime = 14;

    /// <summary>Seconds until a pickup disappears.</summary>
    public float timeAlive = 12;

    /// <summary>Number of hits until the bubble around a pickup bursts.</summary>
    public int health = 2;

    /// <summary>Plans the next pickup. If another one was already planned, it doesn't appear.</summary>
    public void ResetSpawner()
    {
        CancelCalls();
        After(Random.Range(pickupMinSpawnTime, pickupMaxSpawnTime), SpawnPickup);
    }

    void SpawnPickup()
    {
        if (World.Find<bwxxGame>() is not { gameActive: true } game) return;
        var distance = Random.Range(8f, 12);
        // The planet is at (0, 0).
        var directionToRocket = Vector2.Normalize(game.rocket.rocketSprite.Position2D);
        var position = -directionToRocket * distance;
        if (position.Y > MaxY)
        {
            // Moves the pickup down and to the side, so that its distance from the planet stays the same.
            var sideDistance = MathF.Sqrt(distance * distance - MaxY * MaxY);
            position = new(MathF.CopySign(sideDistance, position.X), MaxY);
        }
        var pickup = Random.Pick(Templates.Pickups).Instantiate(Node, new(position, 0));
        pickup.KeepInView(); // Far below the planet, a part of the pickup would be off-screen.
        ResetSpawner();
    }
}
