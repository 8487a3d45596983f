namespace Whale.Vision.RingAndFish;

/// <summary>A fish that swims back and forth until the ring catches it.</summary>
public sealed class jhtyFish : Component
{
    // The speed is a random number of points per second between these limits.
    public float minSpeed;
    public float maxSpeed;

    // Horizontal positions at which the fish turns back.
    public float leftBoundary;
    public float rightBoundary;

    public jhtyGameManager game;

    /// <summary>Horizontal velocity in screen points per second. Positive to the right.</summary>
    public float Velocity { get; private set; }

    protected override void OnStart()
    {
        var speed = Random.Range(minSpeed, maxSpeed);
        var direction = Random.Chance(0.5f) ? 1 : -1;
        Swim(speed * direction);
    }

    /// <summary>Sets the velocity, and mirrors the picture so that the fish faces forward.</summary>
    void Swim(float velocity)
    {
        Velocity = velocity;
        // The pictures show animals that face left.
        foreach (var picture in Node.GetAllInChildren<Picture>()) picture.IsMirrored = velocity > 0;
    }

    protected override void OnUpdate()
    {
        Node.LocalPosition2D += new Vector2(Velocity * Time.Delta, 0);
        var position = Node.LocalPosition2D;
        var leavesLeft = Velocity < 0 && position.X <= leftBoundary;
        var leavesRight = Velocity > 0 && position.X >= rightBoundary;
        if (leavesLeft || leavesRight) Swim(-Velocity);

        if (game.ring.Surrounds(position)) BeCaught();
    }

    void BeCaught()
    {
        // Each eye sees its own picture of the fish, and so its own bubbles.
        foreach (var picture in Node.GetAllInChildren<Picture>()) picture.ShowBurst(look: BurstLook.Bubbles);
        Sound.Play(Sounds.Splash);
        Node.Destroy();
        game.Refill();
        // The guide hand catches fish without points.
        if (!game.ring.WasMovedByGuideHand) game.AddScore(1);
    }
}
