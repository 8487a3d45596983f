namespace Whale.TapGames.MissileDodge;

/// <summary>The plane, which also runs the rounds. It never stops until a missile hits it, and the player only steers.</summary>
public sealed class PlaneBehaviour : Game
{
    /// <summary>Joystick input below this value is ignored.</summary>
    const float DeadZone = 0.1f;

    /// <summary>Rate per second at which the plane's picture tilts in a turn, by exponential smoothing.</summary>
    const float TiltRate = 8;

    /// <summary>
    /// Rotation of the plane at the start, in degrees. At 0, it would fly up. It is chosen so that the first missile comes from behind.
    /// </summary>
    const float StartAngle = 50;

    /// <summary>Distance to a missile at which the guide hand shows how to turn away from it.</summary>
    const float GuideDistance = 4;

    /// <summary>
    /// Units per second. If you make the plane slower, lower <see cref="MissileBehaviour.speed"/> by the same factor. Otherwise, the plane
    /// can't escape.
    /// </summary>
    public float speed = 5;

    /// <summary>Maximum rotation speed of the plane, in degrees per second.</summary>
    public float rotateSpeed = 75;

    public CameraFollower cam;

    /// <summary>Launches the missiles.</summary>
    public CameraBehaviour launcher;

    public Template brokenPlane;
    public Joystick joystick;

    /// <summary>The result page, which opens after a crash.</summary>
    public Node canvas;

    Body2D rb = null!;
    Node? brokenPlaneParts;

    /// <summary>Current rotation speed of the plane, in degrees per second.</summary>
    public float TurnSpeed => rb.AngularVelocity;

    Node Look => Node.FindChild("Look")!;

    protected override void OnCreate() => rb = Node.Get<Body2D>()!;

    protected override void ResetRound()
    {
        if (brokenPlaneParts) brokenPlaneParts.Destroy();
        Node.Position2D = default;
        Node.LocalAngle = StartAngle;
        Look.Show();
        Stop();
        cam.JumpToTarget();
        launcher.Clear();
    }

    protected override void Begin() => launcher.Begin();

    void Stop()
    {
        rb.Velocity = default;
        rb.AngularVelocity = 0;
    }

    protected override void OnFixedUpdate()
    {
        if (!IsPlaying) return;
        rb.Velocity = Angles.Direction(Node.LocalAngle + 90) * speed;
        var steering = joystick.Direction.X;
        rb.AngularVelocity = MathF.Abs(steering) > DeadZone ? -steering * rotateSpeed : 0;
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        // The hand waits until a missile is near, because missiles follow an earlier turn. All children of the launcher are missiles.
        var isMissileNear = launcher.Node.Children.Any(missile => Vector2.Distance(missile.Position2D, Node.Position2D) < GuideDistance);
        // The hand shows a turn to the right, unless the plane is already turning to the left.
        var dragX = TurnSpeed > 0 ? -90 : 90;
        if (isMissileNear) ShowGuideHand(joystick, drag: new(dragX, 0));

        // The plane's picture gets narrower in a turn, as if the plane tilted to the side.
        var targetWidth = 1 - 0.25f * MathF.Abs(joystick.Direction.X);
        var width = float.Lerp(Look.LocalScale.X, targetWidth, Smoothing.Fraction(TiltRate, Time.Delta));
        Look.LocalScale = new(width, 1, 1);
    }

    /// <param name="missile">The missile that has hit the plane.</param>
    public void GameOver(MissileBehaviour missile)
    {
        Stop();
        Look.Hide();
        ShakeScreen();
        brokenPlaneParts = brokenPlane.Instantiate(World.SceneRoot, Node.Position);
        brokenPlaneParts.LocalAngle = Node.LocalAngle;
        foreach (var part in brokenPlaneParts.Children) PushAway(part, missile.Node.Position2D);

        var explosion = brokenPlaneParts.AddChild("Bang");
        explosion.Position2D = (Node.Position2D + missile.Node.Position2D) / 2;
        explosion.AddPicture(Art.Emoji("collision"), 1.3f).Order = 5;
        explosion.FadeTo(0, 0.5f);
        Lose(canvas, closeUpOf: explosion);
        brokenPlaneParts.DestroyAfter(5);
    }

    /// <summary>Lets a part of the broken plane fly away from the missile and spin.</summary>
    void PushAway(Node part, Vector2 missilePosition)
    {
        var body = part.Get<Body2D>()!;
        var offsetFromMissile = part.Position2D - missilePosition;
        body.AddImpulse(offsetFromMissile * 5);
        body.AngularVelocity = Random.Range(-300f, 300f);
    }
}
