namespace Whale.Vision.RingAndFish;

/// <summary>Swims to and fro until the ring has rested on it for a moment.</summary>
public sealed class jhtyFish : Component
{
    /// <summary>Seconds that it takes to catch it. It grows meanwhile, by this share.</summary>
    const float Catch = 0.6f, Growth = 0.4f;

    /// <summary>Points a second.</summary>
    public float minSpeed = 50, maxSpeed = 200;

    /// <summary>Where it turns round.</summary>
    public float leftBoundary = -1000, rightBoundary = 1000;

    public jhtyGameManager game;

    float held;

    /// <summary>Points a second, to the right.</summary>
    public float Velocity { get; private set; }

    protected override void OnStart() => Swim(Random.Range(minSpeed, maxSpeed) * (Random.Chance(0.5f) ? 1 : -1));

    protected override void OnUpdate()
    {
        Node.LocalPosition2D += new Vector2(Velocity * Time.Delta, 0);
        var place = Node.LocalPosition2D;
        if (Velocity < 0 && place.X <= leftBoundary || Velocity > 0 && place.X >= rightBoundary) Swim(-Velocity);

        held = game.ring.Holds(place) ? held + Time.Delta : 0;
        Node.Zoom = 1 + held / Catch * Growth;
        if (held < Catch) return;
        Node.Burst(look: BurstLook.Bubbles);
        game.AddScore(1);
        Node.Destroy();
    }

    /// <summary>Its picture looks to the left.</summary>
    void Swim(float velocity)
    {
        Velocity = velocity;
        foreach (var picture in Node.GetAll<Picture>()) picture.IsMirrored = velocity > 0;
    }
}
