namespace Whale.Shooters.PlanetDefence;

/// <summary>Now and then sends help, on the far side of the planet from the rocket.</summary>
public sealed class bwxxPickupSpawner : Component
{
    /// <summary>Higher up the time would hide it. It moves aside then: further down, the planet would.</summary>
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
        var distance = Random.Range(8f, 12);
        var place = -Vector2.Normalize(game.rocket.rocketSprite.Position2D) * distance;
        if (place.Y > Highest) place = new(MathF.CopySign(MathF.Sqrt(distance * distance - Highest * Highest), place.X), Highest);
        Random.Pick(Things.Pickups).Make(Node, new(place, 0)).KeepInView();
        ResetSpawner();
    }
}
