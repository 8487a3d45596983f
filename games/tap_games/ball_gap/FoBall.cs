namespace Whale.TapGames.BallGap;

/// <summary>Flies straight to the left, into the goal or against an obstacle.</summary>
public sealed class FoBall : Component
{
    /// <summary>Units per second.</summary>
    const float shootSpeed = 10;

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
        (isShot, hasCollided) = (false, false);
        (rb.Velocity, rb.AngularVelocity, rb.GravityScale) = (default, 0, 0);
        (Node.Position2D, Node.LocalAngle, Node.UniformScale) = (spawnPoint, 0, 0);
        Node.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
    }

    public void Shoot() => (isShot, rb.Velocity, rb.AngularVelocity) = (true, new(-shootSpeed, 0), 400);

    protected override void OnContactStart(Contact contact)
    {
        if (!isShot || hasCollided) return;
        var isGoal = !contact.OtherNode.Get<FoObstacle>();
        hasCollided = true;
        // A goal stops the ball. An obstacle makes it bounce back and fall.
        if (isGoal) (rb.Velocity, rb.AngularVelocity) = (default, 0);
        else (rb.Velocity, rb.GravityScale) = (new(5, 6), 2);
        Arrived.Raise(isGoal);
    }
}
