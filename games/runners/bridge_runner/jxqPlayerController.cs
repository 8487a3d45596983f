namespace Whale.Runners.BridgeRunner;

/// <summary>The animal that the child has picked. It runs by itself, turns at the corners and falls where there is no plank.</summary>
public sealed class jxqPlayerController : Component
{
    const float Fall = 30;

    /// <summary>Distance between the animal's centre and heels.</summary>
    const float HeelLength = 0.8f;

    const float SeaLevel = -11;
    const float movingSpeed = 5, maxMovingSpeed = 13, speedByGroup = 0.04f;
    const float rotatingSpeed = 250;

    public Bridge bridge;
    public jxqCameraController cameraController;
    public bool isRunning;

    Animal? animal;
    float speed;
    float angle;
    float fallSpeed;
    bool isFalling;

    /// <summary>Direction in which the animal runs: forward or to the left.</summary>
    public Vector3 dir { get; private set; } = Vector3.UnitZ;

    public Signal PlayerDie { get; } = new();

    public void ResetPlayer()
    {
        (dir, speed, angle, fallSpeed, isRunning, isFalling) = (Vector3.UnitZ, movingSpeed, 0, 0, false, false);
        (Node.Position, Node.Rotation) = (default, Quaternion.Identity);
        foreach (var old in Node.Children) old.Destroy();
        var look = CharacterManager.Instance!.Current.Look.Instantiate(Node);
        look.UniformScale = 1.6f;
        animal = look.Get<Animal>();
        Node.AddChild("Shadow").Add(new GroundShadow { Width = 2.6f });
        cameraController.ResetCamera();
    }

    protected override void OnUpdate()
    {
        if (animal) animal.Pace = isRunning || isFalling ? 1 : 0;
        if (isRunning) RunOn();
        if (isFalling) FallOn();
        bridge.Runner = Node.Position;
    }

    void RunOn()
    {
        Node.Position += dir * speed * Time.Delta;
        var goal = dir == Vector3.UnitZ ? 0 : -90;
        angle += Math.Clamp(goal - angle, -rotatingSpeed * Time.Delta, rotatingSpeed * Time.Delta);
        Node.Rotation = Angles.FromEuler(0, angle, 0);
        if (bridge.PlaneAt(Node.Position) is { } plane) Step(plane);
        else if (!bridge.PlaneAt(Node.Position - dir * HeelLength))
        {
            (isRunning, isFalling) = (false, true);
            Node.FindChild("Shadow")!.Hide();
            PlayerDie.Raise();
        }
    }

    void Step(jxqPlaneController plane)
    {
        if (!plane.IsPassed)
        {
            plane.IsPassed = true;
            speed = MathF.Min(movingSpeed + plane.GroupCount * speedByGroup, maxMovingSpeed);
            ScoreManager.Instance!.AddScore(1);
        }
        // The runner turns at this point, on the centre line of the bridge's next section.
        var turnPoint = plane.Node.Position + dir * ((Bridge.Length - Bridge.Width) / 2);
        if (!plane.isTheLastPlane || Vector3.Dot(Node.Position - turnPoint, dir) < 0) return;
        plane.isTheLastPlane = false;
        Node.Position = turnPoint;
        dir = dir == Vector3.UnitZ ? -Vector3.UnitX : Vector3.UnitZ;
    }

    void FallOn()
    {
        fallSpeed += Fall * Time.Delta;
        Node.Position += (dir * speed * 0.4f - Vector3.UnitY * fallSpeed) * Time.Delta;
        Node.Rotation *= Angles.FromEuler(200 * Time.Delta, 0, 0);
        if (Node.Position.Y > SeaLevel) return;
        isFalling = false;
        Sound.Play(Sounds.Splash);
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Drops, Theme.White, 12);
        foreach (var part in Node.Children) part.Hide();
    }
}
