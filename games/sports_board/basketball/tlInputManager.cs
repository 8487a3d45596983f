namespace Whale.SportsBoard.Basketball;

/// <summary>
/// Turns a drag into a throw. The ball flies towards the point where the finger is lifted, and a longer drag makes it faster.
/// </summary>
public sealed class tlInputManager : Component
{
    const float minLaunchForce = 5;

    /// <summary>Largest force of a throw. It is chosen so that a drag from the ball to the hoop makes a good throw.</summary>
    const float maxLaunchForce = 10;

    /// <summary>Minimum drag length to throw the ball, in units. A shorter drag counts as a tap.</summary>
    const float ShortestDrag = 0.8f;

    public tlGameManager game;
    public Template basketball;
    public tlTrajectoryLine trajectoryLine;
    public Figure player;

    /// <summary>The ball in the player's hands. Each throw starts at its position.</summary>
    public Node ballSpawnPoint;

    Vector2 startTouchPos;
    bool isDragging;
    tlBasketball? ball;

    /// <summary>Removes the thrown ball and waits for the next drag.</summary>
    public void ResetInputManager()
    {
        if (ball) ball.Node.Destroy();
        StopDragging();
    }

    protected override void OnUpdate()
    {
        ShowBallInHands(!ball);
        if (!game.IsPlaying)
        {
            StopDragging();
            return;
        }
        var touch = World.Pointer.ScreenToWorld(Input.PointerPosition);
        if (World.Pointer.WasPressedInWorld) (isDragging, startTouchPos) = (true, touch);
        if (!isDragging) return;
        var velocity = VelocityTo(touch);
        if (Input.IsPointerDown)
        {
            trajectoryLine.ShowTrajectory(ballSpawnPoint.Position2D, velocity);
            return;
        }
        StopDragging();
        if (ball) player.Shake(0.1f);
        else if (Vector2.Distance(startTouchPos, touch) < ShortestDrag) ballSpawnPoint.PunchScale(1.4f);
        else Launch(velocity);
    }

    Vector2 VelocityTo(Vector2 touch) => ThrowPhysics.VelocityTo(ballSpawnPoint.Position2D, touch,
        Math.Clamp(Vector2.Distance(startTouchPos, touch) * 2, minLaunchForce, maxLaunchForce));

    void Launch(Vector2 velocity)
    {
        ball = basketball.Instantiate(Node, ballSpawnPoint.Position).Get<tlBasketball>()!;
        ball.Launch(game, velocity);
        player.SwingArm();
        Sound.Play(Sounds.Whoosh);
    }

    void StopDragging()
    {
        isDragging = false;
        trajectoryLine.HideTrajectory();
    }

    void ShowBallInHands(bool isVisible)
    {
        if (ballSpawnPoint.IsActive == isVisible) return;
        ballSpawnPoint.IsActive = isVisible;
        if (isVisible) ballSpawnPoint.PunchScale();
    }
}
