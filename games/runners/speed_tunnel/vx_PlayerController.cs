using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>
/// The runner. A touch on the left or right third of the screen steers it along its side of the tunnel, and one in the middle
/// flips it to the opposite side. The arrow keys do the same.
/// </summary>
public sealed class vx_PlayerController : Single<vx_PlayerController>
{
    const float FlipPause = 0.2f;
    const float IntroSeconds = 1;

    /// <summary>Units in a frame.</summary>
    public float MoveSpeed = 2;

    /// <summary>Units a second on the way to the opposite side.</summary>
    public float FlipLerp = 6;

    public float RotationLerp = 8;

    /// <summary>How far it may go from the middle of the tunnel, left and right, up and down.</summary>
    public Vector2 HorizontalClamp, VerticalClamp;

    public vx_PlayerScale m_Scale;

    double buttonRate;
    bool isTouching;

    /// <summary>-1 to the left, 1 to the right, as the player sees it.</summary>
    public int MoveDirection { get; private set; }

    public bool CanControll { get; private set; }

    static vx_SidesInfo Side => vx_ChangerManager.Instance!.CurrentSide;

    protected override void OnAwake()
    {
        vx_Event.Global.AddListener<OnStartPlay>(_ => Run(Intro()));
        vx_Event.Global.AddListener<OnFailGame>(_ => Stop());
        vx_Event.Global.AddListener<OnChangeSide>(change =>
        {
            if (!change.byFlip) m_Scale.ChangeScaleState(vx_PlayerScale.State.Change);
        });
    }

    IEnumerator<Wait> Intro()
    {
        CanControll = false;
        yield return Wait.Seconds(0.5f);
        m_Scale.Node.Get<Clips>()!.Play("InitGame");
        yield return Wait.Seconds(IntroSeconds);
        CanControll = true;
    }

    void Stop()
    {
        (MoveDirection, CanControll, isTouching) = (0, false, false);
        Node.Hide();
    }

    protected override void OnUpdate()
    {
        if (CanControll) Steer();
        Ride(Time.Delta * FlipLerp);
        var turn = Angles.Wrap(Side.Angle - Node.Angle + 180) - 180;
        Node.Angle += turn * MathF.Min(1, Time.Delta * RotationLerp);
    }

    void Steer()
    {
        var third = Screen.Size.X / 3;
        if (Input.WasPointerPressed && !World.Pointer.IsOverInterface)
        {
            isTouching = true;
            if (Input.Pointer.X >= third && Input.Pointer.X < third * 2) Flip();
        }
        isTouching &= Input.IsPointerDown;
        if (Input.WasPressed(Key.Up) || Input.WasPressed(Key.Down)) Flip();

        var isLeft = Input.IsHeld(Key.Left) || isTouching && Input.Pointer.X < third;
        var isRight = Input.IsHeld(Key.Right) || isTouching && Input.Pointer.X >= third * 2;
        if (isLeft || isRight || !isTouching) MoveDirection = isRight.CompareTo(isLeft);
        Move(MoveDirection * MoveSpeed * Time.Scale);
    }

    void Flip()
    {
        if (Time.Now < buttonRate) return;
        buttonRate = Time.Now + FlipPause;
        vx_ChangerManager.Instance!.Flip();
        m_Scale.ChangeScaleState(vx_PlayerScale.State.Flip);
    }

    /// <summary>Along its side, whichever way that lies.</summary>
    void Move(float way)
    {
        var right = Angles.Direction(Side.Angle);
        var place = Node.Position2D + right * way;
        Node.Position2D = new(
            Math.Clamp(place.X, HorizontalClamp.X, HorizontalClamp.Y), Math.Clamp(place.Y, VerticalClamp.X, VerticalClamp.Y));
    }

    /// <summary>Takes its place on a new side, at once or gliding.</summary>
    public void DoChanger(bool smooth)
    {
        if (!smooth) Ride(float.PositiveInfinity);
    }

    /// <summary>Nearer to the plane on which it rides.</summary>
    void Ride(float way)
    {
        var (place, side) = (Node.Position2D, Side);
        var now = side.IsVertical ? place.Y : place.X;
        var next = now + Math.Clamp(side.YOffSet - now, -way, way);
        Node.Position2D = side.IsVertical ? place with { Y = next } : place with { X = next };
    }
}
