namespace Whale.Runners.SpeedTunnel;

/// <summary>The whale, which the child steers by touch or with the arrow keys.</summary>
public sealed class vx_PlayerController : Component
{
    /// <summary>Minimum number of seconds between two flips.</summary>
    const float FlipPause = 0.2f;

    /// <summary>Duration of the whale's entrance at the start of a run, in seconds.</summary>
    const float IntroSeconds = 1;

    /// <summary>Units per second. A young child's tap, which lasts up to 0.6 s, must not move the whale past a gap.</summary>
    public float MoveSpeed = 6;

    /// <summary>Despite its name, this is a speed: that of the whale when it flips to the opposite wall, in units per second.</summary>
    public float FlipLerp = 30;

    /// <summary>The higher this value, the faster the whale turns to its new wall.</summary>
    public float RotationLerp = 8;

    /// <summary>Whether the whale is squashed and stretched when it moves to another wall.</summary>
    public bool UseScale = true;

    public vx_ChangerManager wallTracker;
    public vx_PlayerScale m_Scale;

    /// <summary>Despite its name, this is the time at which the whale can flip again.</summary>
    double buttonRate;

    int previousTouchCount;

    /// <summary>Direction in which the child steers the whale on the screen: -1 for left, 1 for right, or 0.</summary>
    public int MoveDirection { get; private set; }

    public bool CanControll { get; private set; }

    /// <summary>
    /// Positions of the gaps that the whale can't miss, as in <see cref="WallX"/>. A whale that swims towards them stops at the last one.
    /// The list is empty again when the obstacle has passed, or when the whale changes walls.
    /// </summary>
    public float[] GuidedXs { get; set; } = [];

    /// <summary>Direction in the tunnel that points to the right on the screen. The direction changes when the camera turns.</summary>
    public Vector2 Right => Angles.Direction(Side.Angle);

    /// <summary>Horizontal position of the whale on its wall, as the player sees it. The middle of the wall is 0.</summary>
    public float WallX => Vector2.Dot(Node.Position2D, Right);

    vx_SidesInfo Side => wallTracker.CurrentSide;

    protected override void OnCreate() => wallTracker.Changed.Add(OnSideChanged);

    /// <param name="byFlip">Whether the whale flips to the opposite wall. Otherwise it swims around a corner.</param>
    void OnSideChanged(bool byFlip)
    {
        GuidedXs = []; // They were positions on the previous wall.
        // At a corner, the whale is so close to its new wall that it can jump there at once.
        if (!byFlip) MoveToWall(maxDistance: float.PositiveInfinity);
        // Stretches or squashes the whale for a moment.
        if (UseScale) m_Scale.ChangeScaleState(byFlip ? vx_PlayerScale.State.Flip : vx_PlayerScale.State.Change);
    }

    /// <summary>Puts the whale in the middle of the floor, where it waits for the next run.</summary>
    public void ResetPosition()
    {
        StopCoroutines();
        CancelCalls();
        MoveDirection = 0;
        CanControll = false;
        Node.Show();
        Node.Position = new(0, -Tunnel.WhaleOffset, 0);
        wallTracker.Change(LevelSides.Down, byFlip: false);
    }

    public void Begin() => Run(Intro());

    IEnumerator<Wait> Intro()
    {
        yield return Wait.Seconds(0.5f);
        m_Scale.SwimIn(IntroSeconds);
        yield return Wait.Seconds(IntroSeconds);
        CanControll = true;
    }

    // ---- Steering ----

    protected override void OnUpdate()
    {
        if (CanControll) Steer();
        MoveToWall(Time.Delta * FlipLerp);
        var remainingAngle = Angles.Difference(Node.LocalAngle, Side.Angle);
        Node.LocalAngle += remainingAngle * Smoothing.Fraction(RotationLerp, Time.Delta);
    }

    void Steer()
    {
        // The left third of the screen steers to the left, the right third to the right, and the middle flips the whale.
        var leftEnd = Screen.Size.X / 3;
        var rightStart = leftEnd * 2;
        var touches = World.Pointer.FingersInWorld.ToList();
        var wasMiddleTapped = touches.Exists(finger => finger.WasPressed && finger.Point.X >= leftEnd && finger.Point.X < rightStart);
        if (wasMiddleTapped) Flip();
        if (Input.WasPressed(Key.Up) || Input.WasPressed(Key.Down)) Flip();

        var isLeft = Input.IsHeld(Key.Left) || touches.Exists(finger => finger.Point.X < leftEnd);
        var isRight = Input.IsHeld(Key.Right) || touches.Exists(finger => finger.Point.X >= rightStart);
        var wasFingerLifted = touches.Count < previousTouchCount;
        previousTouchCount = touches.Count;
        // A finger that slides from a side into the middle keeps steering in the old direction, until any finger is lifted. If it was in
        // the middle from the start, the old direction is 0.
        var isFingerInMiddle = touches.Count > 0 && !isLeft && !isRight;
        var keepsSteering = isFingerInMiddle && !wasFingerLifted;
        if (!keepsSteering) MoveDirection = Direction(isLeft, isRight);

        var maxStep = MoveSpeed * Time.Delta;
        var distance = MathF.Min(maxStep, DistanceToStop());
        Move(MoveDirection * distance);
    }

    static int Direction(bool isLeft, bool isRight)
    {
        if (isLeft == isRight) return 0;
        return isRight ? 1 : -1;
    }

    void Flip()
    {
        var isTooSoon = Time.Now < buttonRate;
        if (isTooSoon) return;
        buttonRate = Time.Now + FlipPause;
        wallTracker.Change(Side.Oposite, byFlip: true);
    }

    /// <summary>Returns how far the whale can swim in its direction until it has to stop at a gap.</summary>
    float DistanceToStop()
    {
        if (GuidedXs.Length == 0) return float.PositiveInfinity;
        var lastX = MoveDirection > 0 ? GuidedXs.Max() : GuidedXs.Min();
        var distance = (lastX - WallX) * MoveDirection;
        // A child who steers away from the guide hand may have found another gap. So the whale stops only at gaps that lie ahead.
        const float roundingError = 0.01f; // at least as large as that of a whale that has stopped
        var isGapAhead = distance > -roundingError;
        return isGapAhead ? MathF.Max(0, distance) : float.PositiveInfinity;
    }

    /// <param name="offset">Distance to the right. Negative values move the whale to the left.</param>
    void Move(float offset)
    {
        var position = Node.Position2D + Right * offset;
        Node.Position2D = Vector2.Clamp(position, new(-Tunnel.WhaleOffset), new(Tunnel.WhaleOffset));
    }

    /// <summary>Moves the whale towards its current wall of the tunnel, by at most this distance.</summary>
    void MoveToWall(float maxDistance)
    {
        var position = Node.Position2D;
        // On the floor and the ceiling, YOffSet is a y coordinate. On the walls to the left and the right, it is an x coordinate.
        if (Side.IsVertical) position.Y = Approach(position.Y);
        else position.X = Approach(position.X);
        Node.Position2D = position;

        float Approach(float coordinate) => coordinate + Math.Clamp(Side.YOffSet - coordinate, -maxDistance, maxDistance);
    }

    // ---- The end of a run ----

    /// <summary>Breaks the whale into pieces after a short delay, so that the pictures on the result page show the whole whale.</summary>
    public void Crash()
    {
        CanControll = false;
        After(0.05f, Break);
    }

    void Break()
    {
        var pieces = World.SceneRoot.AddChild("Pieces");
        pieces.Position = Node.Position;
        pieces.Add(new Burst3D { Tint = Props.Blue });
        pieces.DestroyAfter(Burst3D.Seconds);
        Node.Hide();
    }
}
