namespace Whale.TapGames.MissileDodge;

/// <summary>The plane. It never stops until a missile hits it, and the player only steers.</summary>
public sealed class PlaneBehaviour : Game
{
    /// <summary>Joystick input below this value is ignored.</summary>
    const float DeadZone = 0.1f;

    /// <summary>Direction of the plane at the start, in degrees. It is chosen so that the first missile comes from behind.</summary>
    const float StartAngle = 50;

    /// <summary>Units per second.</summary>
    public const float speed = 5;

    /// <summary>Degrees per second.</summary>
    const float rotateSpeed = 75;

    public CameraFollower cam;
    public CameraBehaviour launcher;
    public Template brokenPlane;
    public Joystick joystick;
    public Node canvas;

    Body2D rb = null!;
    Node? brokenPlaneParts;

    /// <summary>Degrees per second.</summary>
    public float Spin => rb.AngularVelocity;

    protected override void OnCreate() => rb = Node.Get<Body2D>()!;

    protected override void ResetRound()
    {
        if (brokenPlaneParts) brokenPlaneParts.Destroy();
        (Node.Position2D, Node.LocalAngle) = (default, StartAngle);
        Look.Show();
        Stop();
        cam.JumpToTarget();
        launcher.Clear();
    }

    protected override void Begin() => launcher.Begin();

    void Stop() => (rb.Velocity, rb.AngularVelocity) = (default, 0);

    protected override void OnFixedUpdate()
    {
        if (!IsPlaying) return;
        var turn = joystick.Direction.X;
        rb.Velocity = Angles.Direction(Node.LocalAngle + 90) * speed;
        rb.AngularVelocity = MathF.Abs(turn) > DeadZone ? -turn * rotateSpeed : 0;
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying) return;
        ShowGuideHand(Spin == 0 ? joystick : null, drag: new(90, 0));
        // The plane's picture gets narrower in a turn, as if the plane tilted to the side.
        var wanted = 1 - 0.25f * MathF.Abs(joystick.Direction.X);
        Look.LocalScale = new(float.Lerp(Look.LocalScale.X, wanted, MathF.Min(1, 8 * Time.Delta)), 1, 1);
    }

    public void GameOver(MissileBehaviour missile)
    {
        Stop();
        Look.Hide();
        ShakeScreen();
        brokenPlaneParts = brokenPlane.Instantiate(World.SceneRoot, Node.Position);
        brokenPlaneParts.LocalAngle = Node.LocalAngle;
        foreach (var part in brokenPlaneParts.Children)
        {
            var body = part.Get<Body2D>()!;
            body.AddImpulse((missile.Node.Position2D - part.Position2D) * -5);
            body.AngularVelocity = Random.Range(-300f, 300f);
        }
        var bang = brokenPlaneParts.AddChild("Bang");
        bang.Position2D = (Node.Position2D + missile.Node.Position2D) / 2;
        bang.AddPicture(Art.Emoji("collision"), 1.3f).Order = 5;
        bang.FadeTo(0, 0.5f);
        LoseUnlessRecord(canvas, victim: bang);
        brokenPlaneParts.DestroyAfter(5);
    }

    Node Look => Node.FindChild("Look")!;
}
