namespace Whale.Vision.RingAndFish;

/// <summary>A fish that swims back and forth until the ring has stayed over it for a moment.</summary>
public sealed class jhtyFish : Component
{
    /// <summary>Seconds for which the ring has to stay over a fish to catch it.</summary>
    const float CatchSeconds = 0.3f;

    /// <summary>Diameter of the progress circle around a fish, in points.</summary>
    const float CircleSize = 300;

    // The speed is a random number of points per second between these limits.
    public float minSpeed = 50;
    public float maxSpeed = 200;

    // Horizontal positions at which the fish turns back.
    public float leftBoundary = -1000;
    public float rightBoundary = 1000;

    public jhtyGameManager game;

    /// <summary>
    /// Circles around the fish, one for each eye of the child. They show how long the child has held the ring over the fish. Their type
    /// <see cref="Ring"/> has nothing to do with that ring.
    /// </summary>
    readonly Ring[] progressCircles = [CircleFor(Eye.Left), CircleFor(Eye.Right)];

    /// <summary>Seconds for which the ring has stayed over the fish.</summary>
    float heldSeconds;

    /// <summary>Horizontal velocity in screen points per second. Positive to the right.</summary>
    public float Velocity { get; private set; }

    static Ring CircleFor(Eye eye) => new() { Eye = eye, Size = new(CircleSize) };

    protected override void OnCreate()
    {
        foreach (var circle in progressCircles) Node.AddChild("Circle").Add(circle);
    }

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

        heldSeconds = game.ring.IsHeldOver(position) ? heldSeconds + Time.Delta : 0;
        foreach (var circle in progressCircles) circle.EndFraction = MathF.Min(1, heldSeconds / CatchSeconds);
        if (heldSeconds >= CatchSeconds) BeCaught();
    }

    void BeCaught()
    {
        foreach (var circle in progressCircles) circle.ShowBurst(look: BurstLook.Bubbles);
        Sound.Play(Sounds.Splash);
        Node.Destroy();
        game.Refill();
        // The guide hand catches fish without points.
        if (!game.ring.IsGuided) game.AddScore(1);
    }
}
