namespace Whale.TapGames.BallGap;

/// <summary>Flies straight to the left, into the goal or against an obstacle.</summary>
public sealed class FoBall : Component
{
    /// <summary>Rotation speed of the flying ball, in degrees per second.</summary>
    const float SpinSpeed = 400;

    /// <summary>Velocity of the ball after it has hit an obstacle, in units per second.</summary>
    static readonly Vector2 BounceVelocity = new(5, 6);

    /// <summary>Units per second.</summary>
    public float shootSpeed = 10;

    public Vector2 spawnPoint;

    Body2D rb = null!;
    bool hasCollided;

    public bool isShot { get; private set; }

    /// <summary>Raised with true for a goal, or with false if the ball hit an obstacle.</summary>
    public Signal<bool> Arrived { get; } = new();

    protected override void OnCreate() => rb = Node.Get<Body2D>()!;

    /// <summary>Stops the ball and puts it back at its starting point.</summary>
    public void ResetBallState()
    {
        Node.StopTweens();
        isShot = false;
        hasCollided = false;
        rb.Velocity = default;
        rb.AngularVelocity = 0;
        rb.GravityScale = 0;
        Node.Position2D = spawnPoint;
        Node.LocalAngle = 0;
        Node.UniformScale = 0;
        Node.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
    }

    public void Shoot()
    {
        isShot = true;
        rb.Velocity = new(-shootSpeed, 0);
        rb.AngularVelocity = SpinSpeed;
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!isShot || hasCollided) return;
        hasCollided = true;
        // The ball can hit only the goal or one of the two caterpillars, which are the obstacles.
        var isGoal = !contact.OtherNode.Get<FoObstacle>();
        if (isGoal)
        {
            rb.Velocity = default;
            rb.AngularVelocity = 0;
        }
        else
        {
            // The ball bounces back and falls.
            rb.Velocity = BounceVelocity;
            rb.GravityScale = 2;
        }
        Arrived.Raise(isGoal);
    }
}
