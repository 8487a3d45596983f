namespace Whale.SportsBoard.Basketball;

/// <summary>
/// Turns a drag into a throw. The ball flies towards the point where the finger is lifted, and a longer drag makes it faster.
/// </summary>
public sealed class tlInputManager : Component
{
    /// <summary>Force of a throw for each unit by which the child drags.</summary>
    const float ForcePerUnit = 2;

    /// <summary>Minimum drag length to throw the ball, in units. A shorter drag counts as a tap.</summary>
    const float MinDragLength = 0.8f;

    /// <summary>Smallest force of a throw.</summary>
    public float minLaunchForce = 5;

    /// <summary>
    /// Largest force of a throw, which mustn't be less than the smallest one. Only with about this force, a drag from the ball to the hoop
    /// makes a good throw. Below 8, the ball can't always reach the basket.
    /// </summary>
    public float maxLaunchForce = 10.3f;

    /// <summary>
    /// Air resistance: the fraction of its speed that a flying ball loses per second. Above 0.2, most throws towards the hoop fall short.
    /// </summary>
    public float drag = 0.1f;

    /// <summary>Whether a dotted line shows how the ball would fly.</summary>
    public bool showTrajectory = true;

    public tlGameManager game;
    public Template ballTemplate;
    public tlTrajectoryLine trajectoryLine;
    public Figure player;

    /// <summary>Despite the name, the visible ball in the player's hands. Each throw starts at its position.</summary>
    public Node ballSpawnPoint;

    Vector2 startTouchPos;
    bool isDragging;

    /// <summary>The ball in the air. The player gets the next one when this ball has destroyed itself.</summary>
    tlBasketball? thrownBall;

    /// <summary>Whether the child has dragged far enough for a throw, and still holds the finger down.</summary>
    public bool IsAiming => isDragging && DragLength >= MinDragLength;

    float DragLength => Vector2.Distance(startTouchPos, World.Pointer.PositionInWorld);

    /// <summary>Removes the thrown ball and waits for the next drag.</summary>
    public void ResetInputManager()
    {
        if (thrownBall) thrownBall.Node.Destroy();
        StopDragging();
    }

    protected override void OnUpdate()
    {
        var hasBallInHands = !thrownBall;
        SetBallInHandsVisible(hasBallInHands);
        if (!game.IsPlaying || Input.IsInterrupted)
        {
            StopDragging();
            return;
        }

        var finger = World.Pointer.PositionInWorld;
        if (World.Pointer.WasPressedInWorld)
        {
            isDragging = true;
            startTouchPos = finger;
        }
        if (!isDragging) return;

        var force = Math.Clamp(DragLength * ForcePerUnit, minLaunchForce, maxLaunchForce);
        var velocity = ThrowPhysics.VelocityTowards(ballSpawnPoint.Position2D, finger, force);
        if (Input.IsPointerHeld)
        {
            if (showTrajectory) trajectoryLine.ShowTrajectory(ballSpawnPoint.Position2D, velocity, drag);
            return;
        }

        StopDragging();
        if (!hasBallInHands) player.Shake(0.1f);
        else if (DragLength < MinDragLength) ballSpawnPoint.PunchScale(1.4f);
        else Launch(velocity);
    }

    void Launch(Vector2 velocity)
    {
        thrownBall = ballTemplate.Instantiate(Node, ballSpawnPoint.Position).Get<tlBasketball>()!;
        thrownBall.body.Damping = drag;
        thrownBall.Launch(game, velocity);
        player.SwingArm();
        Sound.Play(Sounds.Whoosh);
    }

    void StopDragging()
    {
        isDragging = false;
        trajectoryLine.HideTrajectory();
    }

    void SetBallInHandsVisible(bool isVisible)
    {
        if (ballSpawnPoint.IsActive == isVisible) return;
        ballSpawnPoint.IsActive = isVisible;
        if (isVisible) ballSpawnPoint.PunchScale();
    }
}
