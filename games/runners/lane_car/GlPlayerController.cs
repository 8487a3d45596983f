namespace Whale.Runners.LaneCar;

/// <summary>
/// The child's car. A tap on a button moves it by one lane, holding the button slides it, and it follows a finger on the road.
/// </summary>
public sealed class GlPlayerController : Component
{
    public const float Width = 1.15f;
    const float carHalfWidth = 0.5f;
    const float clickMoveDistance = GlRoadController.Width / GlRoadController.Lanes;

    /// <summary>Speed of the car while a button is held, in units per second.</summary>
    const float longPressSpeed = 5;

    /// <summary>Smoothing rate of the car's position, per second. A higher value makes the car move faster.</summary>
    const float moveSmoothing = 7.5f;

    /// <summary>Smoothing rate of the car's tilt, per second. A higher value makes the car tilt faster.</summary>
    const float tiltSmoothing = 8;

    const float tiltAngle = 20;

    /// <summary>Seconds after which a press counts as holding the button.</summary>
    const float SlideDelay = 0.25f;

    public Button leftButton, rightButton;

    Picture look = null!;
    float targetX, tilt, held;

    public bool canControl { get; private set; }

    protected override void OnCreate()
    {
        look = Node.AddPicture(Props.Own, Width);
        look.Order = 3;
        leftButton.OnPress(() => Step(-1));
        rightButton.OnPress(() => Step(1));
    }

    public void EnableControl(bool enable)
    {
        canControl = enable;
        this.StopTweens();
        (look.Tint, targetX, tilt, Node.LocalAngle) = (Theme.White, Node.Position2D.X, 0, 0);
    }

    void Step(int direction)
    {
        held = 0;
        MoveToPosition(targetX + direction * clickMoveDistance);
    }

    void MoveToPosition(float x) => targetX = Math.Clamp(x, carHalfWidth - GlRoadController.Width / 2, GlRoadController.Width / 2 - carHalfWidth);

    protected override void OnUpdate()
    {
        if (!canControl) return;
        var direction = Steering.ByButtons(leftButton, rightButton);
        if (direction != 0 && (held += Time.Delta) > SlideDelay) MoveToPosition(targetX + direction * longPressSpeed * Time.Delta);
        else if (World.Pointer.IsHeldInWorld) MoveToPosition(World.Pointer.ScreenToWorld(Input.PointerPosition).X);

        var gap = targetX - Node.Position2D.X;
        Node.Position2D += new Vector2(gap * moveSmoothing * Time.Delta, 0);
        tilt += (-Math.Clamp(gap, -1, 1) * tiltAngle - tilt) * tiltSmoothing * Time.Delta;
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
