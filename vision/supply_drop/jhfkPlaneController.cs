using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>Moves a red and a blue aircraft apart and back together, and drops a box when the child taps.</summary>
public sealed class jhfkPlaneController : Component
{
    /// <summary>Each aircraft moves this many units to the left and to the right of its starting position.</summary>
    public float separationDistance = 1;

    /// <summary>Angular frequency at which the aircraft move apart and back together, in radians per second.</summary>
    public float animationSpeed = 2;

    /// <summary>Initial velocity of a box, in units per second.</summary>
    public Vector2 throwVelocity = new(5, 0);

    /// <summary>Factor by which gravity is stronger for a box than for other objects.</summary>
    public float gravity = 2;

    /// <summary>Scale of a box when it is dropped.</summary>
    public float startScale = 0.3f;

    /// <summary>Scale of a box when it has finished growing.</summary>
    public float endScale = 1;

    /// <summary>Growth of a box's scale per second.</summary>
    public float scaleSpeed = 2;

    /// <summary>Height of the aircraft above the decks of the ships, in units.</summary>
    public float fallHeight;

    public RedBluePair planes;
    public jhfkGameManager game;
    public Template supplyBoxTemplate;
    public Node spawnPoint;

    bool isAnimating;

    /// <summary>Phase of the movement in radians, not a time in seconds.</summary>
    float animationTime;

    /// <summary>Acceleration of a falling box, in units per second squared.</summary>
    public Vector2 BoxAcceleration => World.Physics2D.Gravity * gravity;

    /// <summary>Seconds that a box falls until it reaches the deck of a ship.</summary>
    public float FallSeconds
    {
        get
        {
            var acceleration = -BoxAcceleration.Y;
            var initialSpeed = -throwVelocity.Y; // downwards
            var landingSpeed = MathF.Sqrt(initialSpeed * initialSpeed + 2 * acceleration * fallHeight);
            return (landingSpeed - initialSpeed) / acceleration;
        }
    }

    public void StartPlaneAnimation()
    {
        isAnimating = true;
        animationTime = 0;
    }

    public void StopPlaneAnimation()
    {
        isAnimating = false;
        planes.Offset = 0;
    }

    protected override void OnUpdate()
    {
        if (!isAnimating) return;
        animationTime += Time.Delta * animationSpeed;
        planes.Offset = MathF.Sin(animationTime) * separationDistance;
        var canDrop = game.IsPlaying && !game.IsTapLate;
        if (canDrop && World.Pointer.WasTapOrSpacePressed) DropBox();
    }

    void DropBox()
    {
        var box = supplyBoxTemplate.Instantiate(World.SceneRoot, spawnPoint.Position);
        box.Add(new jhfkSupplyBox { game = game });
        var body = box.Get<Body2D>()!;
        body.GravityScale = gravity;
        body.Velocity = throwVelocity;
        Sound.Play(Sounds.Whoosh);
    }
}
