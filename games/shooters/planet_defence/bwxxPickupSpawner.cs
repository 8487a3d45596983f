namespace Whale.Shooters.PlanetDefence;

/// <summary>Creates a pickup now and then, on the opposite side of the planet from the rocket.</summary>
public sealed class bwxxPickupSpawner : Component
{
    /// <summary>Greatest height at which a pickup appears. Further up, the clock would hide it.</summary>
    const float Highest = 3;

    public float pickupMinSpawnTime = 8, pickupMaxSpawnTime = 14;

    public void ResetSpawner()
    {
        CancelCalls();
        After(Random.Range(pickupMinSpawnTime, pickupMaxSpawnTime), SpawnPickup);
    }

    void SpawnPickup()
    {
        if (World.Find<bwxxGame>() is not { gameActive: true } game) return;
        var distance = Random.Range(8f, 12);
        var position = -Vector2.Normalize(game.rocket.rocketSprite.Position2D) * distance;
        if (position.Y > Highest) position = new(MathF.CopySign(MathF.Sqrt(distance * distance - Highest * Highest), position.X), Highest);
        Random.Pick(Templates.Pickups).Instantiate(Node, new(position, 0)).KeepInView();
        ResetSpawner();
    }
}
