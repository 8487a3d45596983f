namespace Whale.Runners.SpeedTunnel;

/// <summary>The whale, which the child steers by touch or with the arrow keys.</summary>
public sealed class vx_PlayerController : Component
{
    const float FlipPause = 0.2f, IntroSeconds = 1;

    /// <summary>Units per frame.</summary>
    const float MoveSpeed = 0.16f;

    /// <summary>Speed of the whale when it flips to the opposite side of the tunnel, in units per second.</summary>
    const float FlipLerp = 30;

    const float RotationLerp = 8;

    public vx_ChangerManager sides;
    public vx_PlayerScale m_Scale;

    double buttonRate;
    bool isFree;

    int previousTouchCount;

    float[] stops = [];

    /// <summary>Direction in which the child steers the whale on the screen: -1 for left, 1 for right, or 0.</summary>
    public int MoveDirection { get; private set; }

    public bool CanControll { get; private set; }

    /// <summary>Direction in the tunnel that points to the right on the screen. The direction changes when the camera turns.</summary>
    public Vector2 Right => Angles.Direction(Side.Angle);

    /// <summary>Horizontal position of the whale, as the player sees it. The middle of the tunnel is 0.</summary>
    public float Position => Vector2.Dot(Node.Position2D, Right);

    vx_SidesInfo Side => sides.CurrentSide;

    protected override void OnCreate() => sides.Changed.Add(byFlip =>
    {
        if (!byFlip) Ride(float.PositiveInfinity);
        m_Scale.ChangeScaleState(byFlip ? vx_PlayerScale.State.Flip : vx_PlayerScale.State.Change);
    });

    /// <summary>Puts the whale in the middle of the floor, where it waits for the next run.</summary>
    public void ResetPosition()
    {
        StopCoroutines();
        CancelCalls();
        (MoveDirection, CanControll) = (0, false);
        Node.Show();
        Node.Position = new(0, -Tunnel.Ride, 0);
        sides.Change(LevelSides.Down, byFlip: false);
    }

    public void Begin() => Run(Intro());

    IEnumerator<Wait> Intro()
    {
        yield return Wait.Seconds(0.5f);
        m_Scale.SwimIn(IntroSeconds);
        yield return Wait.Seconds(IntroSeconds);
        CanControll = true;
    }

    /// <summary>Breaks the whale into pieces after a short delay, so that the screenshot still shows the whole whale.</summary>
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

    protected override void OnUpdate()
    {
        if (CanControll) Steer();
        Ride(Time.Delta * FlipLerp);
        var turn = Angles.Difference(Node.LocalAngle, Side.Angle);
        Node.LocalAngle += turn * MathF.Min(1, Time.Delta * RotationLerp);
    }

    void Steer()
    {
        var third = Screen.Size.X / 3;
        var touches = World.Pointer.Touches.ToList();
        if (touches.Exists(finger => finger.WasPressed && finger.Point.X >= third && finger.Point.X < third * 2)) Flip();
        if (Input.WasPressed(Key.Up) || Input.WasPressed(Key.Down)) Flip();

        var isLeft = Input.IsHeld(Key.Left) || touches.Exists(finger => finger.Point.X < third);
        var isRight = Input.IsHeld(Key.Right) || touches.Exists(finger => finger.Point.X >= third * 2);
        if (isLeft || isRight || touches.Count == 0 || touches.Count < previousTouchCount) MoveDirection = isRight.CompareTo(isLeft);
        previousTouchCount = touches.Count;
        if (isFree && MoveDirection == 0) stops = [];
        Move(MoveDirection * MathF.Min(MoveSpeed * Time.Scale, DistanceToStop()));
    }

    /// <summary>Prevents the whale from moving past the outermost of these positions.</summary>
    public void StayBetween(float[] positions) => (stops, isFree) = (positions, false);

    /// <summary>
    /// Removes the limits of <see cref="StayBetween"/>. If the child is steering now, the limits remain until the child stops.
    /// </summary>
    public void GoAnywhere() => isFree = true;

    float DistanceToStop() => stops.Length == 0 ? float.PositiveInfinity : stops.Select(stop => (stop - Position) * MoveDirection).Where(distance => distance > 0).DefaultIfEmpty().Min();

    void Flip()
    {
        if (Time.Now < buttonRate) return;
        buttonRate = Time.Now + FlipPause;
        sides.Change(Side.Oposite, byFlip: true);
    }

    /// <summary>Moves the whale to the right, or to the left if the distance is negative.</summary>
    void Move(float distance) =>
        Node.Position2D = Vector2.Clamp(Node.Position2D + Right * distance, new(-Tunnel.Ride), new(Tunnel.Ride));

    /// <summary>Moves the whale towards its current wall of the tunnel, by at most this distance.</summary>
    void Ride(float distance)
    {
        var (position, side) = (Node.Position2D, Side);
        var now = side.IsVertical ? position.Y : position.X;
        var next = now + Math.Clamp(side.YOffSet - now, -distance, distance);
        Node.Position2D = side.IsVertical ? position with { Y = next } : position with { X = next };
    }
}
