namespace Whale.Runners.LaneCar;

/// <summary>
/// The child's car. A tap on a button moves it by one lane, holding the button slides it, and it follows a finger on the road.
/// </summary>
public sealed class GlPlayerController : Component
{
    /// <summary>Width of all cars.</summary>
    public const float Width = 1.15f;

    /// <summary>
    /// Minimum distance from the middle of the car to the edge of the road. Despite its name, it isn't half of <see cref="Width"/>.
    /// </summary>
    public float carHalfWidth = 0.5f;

    /// <summary>Distance by which a tap moves the car. The default is the width of a lane.</summary>
    public float clickMoveDistance = GlRoadController.Width / GlRoadController.LaneCount;

    /// <summary>Speed of the car while a button is held, in units per second.</summary>
    public float longPressSpeed = 5;

    /// <summary>Smoothing rate of the car's position, per second. A higher value makes the car move faster.</summary>
    public float moveSmoothing = 7.5f;

    /// <summary>Smoothing rate of the car's tilt, per second. A higher value makes the car tilt faster.</summary>
    public float tiltSmoothing = 8;

    /// <summary>Angle by which the car turns at most while it changes lanes, in degrees.</summary>
    public float tiltAngle = 20;

    public Button leftButton, rightButton;

    Picture look = null!;

    /// <summary>Current rotation of the car, in degrees.</summary>
    float tilt;

    /// <summary>Seconds for which the current button has been held.</summary>
    float heldSeconds;

    /// <summary>Horizontal position to which the car is moving.</summary>
    public float targetX { get; private set; }

    public bool canControl { get; private set; }

    /// <summary>Largest distance between the middle of the road and the car.</summary>
    public float MaxX => GlRoadController.Width / 2 - carHalfWidth;

    protected override void OnCreate()
    {
        look = Node.AddPicture(Props.OwnCar, Width);
        look.Order = 3;
        leftButton.OnPress(() => Step(-1));
        rightButton.OnPress(() => Step(1));
    }

    /// <summary>Enables or disables steering, and straightens the car.</summary>
    public void EnableControl(bool enable)
    {
        canControl = enable;
        this.StopTweens();
        look.Tint = Theme.White;
        targetX = Node.Position2D.X;
        tilt = 0;
        Node.LocalAngle = 0;
    }

    /// <summary>Moves the car to the next lane.</summary>
    /// <param name="direction">-1 for left, or 1 for right.</param>
    void Step(int direction)
    {
        heldSeconds = 0;
        MoveToPosition(targetX + direction * clickMoveDistance);
    }

    void MoveToPosition(float x) => targetX = Math.Clamp(x, -MaxX, MaxX);

    protected override void OnUpdate()
    {
        if (!canControl) return;
        var direction = Steering.ByButtons(leftButton, rightButton);
        if (direction != 0) heldSeconds += Time.Delta;
        var isSliding = direction != 0 && heldSeconds > Steering.MaxTapSeconds;
        if (isSliding) MoveToPosition(targetX + direction * longPressSpeed * Time.Delta);
        else if (World.Pointer.IsHeldInWorld) MoveToPosition(World.Pointer.PositionInWorld.X);

        var offset = targetX - Node.Position2D.X;
        Node.Position2D += new Vector2(offset * Smoothing.Fraction(moveSmoothing, Time.Delta), 0);
        var targetTilt = -Math.Clamp(offset, -1, 1) * tiltAngle;
        tilt += (targetTilt - tilt) * Smoothing.Fraction(tiltSmoothing, Time.Delta);
        Node.LocalAngle = tilt;
    }

    /// <summary>Tints the car yellow for a moment.</summary>
    public void Flash()
    {
        look.Tint = Theme.Yellow;
        look.ColorTo(Theme.White, 0.2f);
    }

    public void Crash()
    {
        EnableControl(false);
        look.Tint = Color.Hex("#FF9AA5");
        this.MarkWrong();
        this.TurnTo(25, 0.4f);
    }
}
