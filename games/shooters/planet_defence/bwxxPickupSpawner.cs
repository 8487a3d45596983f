namespace Whale.Shooters.PlanetDefence;

/// <summary>Now and then sends help, on the far side of the planet from the rocket.</summary>
public sealed class bwxxPickupSpawner : Component
{
    /// <summary>Higher up the time would hide it.</summary>
    const float Highest = 3;

    public float pickupMinSpawnTime = 8, pickupMaxSpawnTime = 14;

    public void ResetSpawner()
    {
        CancelAll();
        After(Random.Range(pickupMinSpawnTime, pickupMaxSpawnTime), SpawnPickup);
    }

    void SpawnPickup()
    {
        if (World.Find<bwxxGame>() is not { gameActive: true } game) return;
        var place = -Vector2.Normalize(game.rocket.rocketSprite.Position2D) * Random.Range(8f, 12);
        Random.Pick(Things.Pickups).Make(Node, new(place.X, MathF.Min(place.Y, Highest), 0)).KeepInView();
        ResetSpawner();
    }
}
