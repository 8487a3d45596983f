namespace Whale.Vision.RingAndFish;

/// <summary>A fish that swims back and forth until the ring has stayed over it for a moment.</summary>
public sealed class jhtyFish : Component
{
    /// <summary>Seconds for which the ring has to stay over a fish to catch it.</summary>
    const float CatchSeconds = 0.3f;

    /// <summary>Diameter of the progress circle around a fish, in points.</summary>
    const float CircleSize = 300;

    /// <summary>Range of the speed, in points per second.</summary>
    public float minSpeed = 50, maxSpeed = 200;

    /// <summary>Positions at which the fish turns back.</summary>
    public float leftBoundary = -1000, rightBoundary = 1000;

    public jhtyGameManager game;

    /// <summary>Circles around the fish, one for each eye.</summary>
    readonly Ring[] circles = [CircleFor(Eye.Left), CircleFor(Eye.Right)];

    float held;

    /// <summary>Horizontal velocity in screen points per second. Positive to the right.</summary>
    public float Velocity { get; private set; }

    protected override void OnCreate()
    {
        foreach (var circle in circles) Node.AddChild("Circle").Add(circle);
    }

    protected override void OnStart() => Swim(Random.Range(minSpeed, maxSpeed) * (Random.Chance(0.5f) ? 1 : -1));

    protected override void OnUpdate()
    {
        Node.LocalPosition2D += new Vector2(Velocity * Time.Delta, 0);
        var position = Node.LocalPosition2D;
        if (Velocity < 0 && position.X <= leftBoundary || Velocity > 0 && position.X >= rightBoundary) Swim(-Velocity);

        held = game.ring.Holds(position) ? held + Time.Delta : 0;
        foreach (var circle in circles) circle.EndFraction = MathF.Min(1, held / CatchSeconds);
        if (held < CatchSeconds) return;
        foreach (var circle in circles) circle.ShowBurst(look: BurstLook.Bubbles);
        Sound.Play(Sounds.Splash);
        Node.Destroy();
        game.Refill();
        if (!game.ring.IsShowing) game.AddScore(1);
    }

    static Ring CircleFor(Eye eye) => new() { Eye = eye, Tint = Glasses.Balance(eye), Size = new(CircleSize) };

    /// <summary>Sets the velocity, and mirrors the picture so that the fish faces forward.</summary>
    void Swim(float velocity)
    {
        Velocity = velocity;
        foreach (var picture in Node.GetAllInChildren<Picture>()) picture.IsMirrored = velocity > 0;
    }
}
