namespace Whale.Runners.BridgeRunner;

/// <summary>The animal that the child has picked. It runs by itself, turns at the corners and falls where there is no plank.</summary>
public sealed class jxqPlayerController : Component
{
    /// <summary>Acceleration of a falling animal, in units per second squared.</summary>
    const float Fall = 30;

    /// <summary>Distance between the animal's centre and heels.</summary>
    const float HeelLength = 0.8f;

    const float maxMovingSpeed = 13;

    /// <summary>Each group of sliding planks makes the animal faster by this many units per second.</summary>
    const float speedByGroup = 0.04f;

    /// <summary>
    /// Speed at the start of a run, in units per second. If it exceeds <see cref="maxMovingSpeed"/>, the animal slows down on the next
    /// plank.
    /// </summary>
    public float movingSpeed = 5;

    /// <summary>Degrees per second with which the animal turns at a corner.</summary>
    public float rotatingSpeed = 250;

    public Bridge bridge;
    public jxqCameraController cameraController;
    public bool isRunning;

    Animal? animal;

    /// <summary>Forward speed, in units per second.</summary>
    float speed;

    /// <summary>Rotation in degrees: 0 if the animal faces forward, -90 if it faces left.</summary>
    float angle;

    /// <summary>Downward speed, in units per second.</summary>
    float fallSpeed;

    bool isFalling;

    /// <summary>Direction in which the animal runs: forward or to the left.</summary>
    public Vector3 dir { get; private set; } = Vector3.UnitZ;

    public Signal PlayerDie { get; } = new();

    /// <summary>Whether the animal runs forward, not to the left.</summary>
    bool IsRunningForward => dir == Vector3.UnitZ;

    public void ResetPlayer()
    {
        isRunning = false;
        isFalling = false;
        dir = Vector3.UnitZ;
        speed = movingSpeed;
        angle = 0;
        fallSpeed = 0;
        Node.Position = default;
        Node.Rotation = Quaternion.Identity;

        // The child may have picked another animal since the last run.
        foreach (var oldPart in Node.Children) oldPart.Destroy();
        var look = CharacterManager.Instance!.Current.Look.Instantiate(Node);
        look.UniformScale = 1.6f;
        animal = look.Get<Animal>();
        Node.AddChild("Shadow").Add(new GroundShadow { Width = 2.6f });
        cameraController.ResetCamera();
    }

    protected override void OnUpdate()
    {
        if (animal) animal.Pace = isRunning || isFalling ? 1 : 0;
        if (isRunning) ContinueRun();
        if (isFalling) ContinueFall();
        bridge.RunnerPosition = Node.Position;
    }

    void ContinueRun()
    {
        Node.Position += dir * speed * Time.Delta;
        var goalAngle = IsRunningForward ? 0 : -90;
        var maxRotation = rotatingSpeed * Time.Delta;
        angle += Math.Clamp(goalAngle - angle, -maxRotation, maxRotation);
        Node.Rotation = Angles.FromEuler(0, angle, 0);

        if (bridge.PlankAt(Node.Position) is { } plank)
        {
            Step(plank);
            return;
        }
        var heelPosition = Node.Position - dir * HeelLength;
        if (!bridge.PlankAt(heelPosition)) BeginFall();
    }

    void Step(jxqPlaneController plank)
    {
        if (!plank.IsPassed)
        {
            plank.IsPassed = true;
            speed = MathF.Min(movingSpeed + plank.GroupsSoFar * speedByGroup, maxMovingSpeed);
            ScoreManager.Instance!.AddScore(1);
        }
        if (plank.isTheLastPlane) TurnAtCorner(plank);
    }

    void TurnAtCorner(jxqPlaneController corner)
    {
        var turnPoint = corner.Node.Position + dir * Bridge.CornerToTurnPoint;
        var hasReachedPoint = Vector3.Dot(Node.Position - turnPoint, dir) >= 0;
        if (!hasReachedPoint) return;
        corner.isTheLastPlane = false; // so that the runner turns only once
        Node.Position = turnPoint;
        dir = IsRunningForward ? -Vector3.UnitX : Vector3.UnitZ;
    }

    void BeginFall()
    {
        isRunning = false;
        isFalling = true;
        Node.FindChild("Shadow")!.Hide();
        PlayerDie.Raise();
    }

    void ContinueFall()
    {
        fallSpeed += Fall * Time.Delta;
        var forwardVelocity = dir * speed * 0.4f;
        var downwardVelocity = Vector3.UnitY * -fallSpeed;
        Node.Position += (forwardVelocity + downwardVelocity) * Time.Delta;
        var tumbleAngle = 200 * Time.Delta;
        Node.Rotation *= Angles.FromEuler(tumbleAngle, 0, 0);
        var isAboveSea = Node.Position.Y > Seascape.Level;
        if (isAboveSea) return;

        isFalling = false;
        Sound.Play(Sounds.Splash);
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Drops, Theme.White, width: 12);
        foreach (var part in Node.Children) part.Hide();
    }
}
