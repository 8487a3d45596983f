namespace Whale.Runners.LaneCar;

/// <summary>The child's car. A tap on a button goes one step aside, holding it slides, and a finger on the road is followed.</summary>
public sealed class GlPlayerController : Component
{
    public const float Width = 1.15f;
    const float carHalfWidth = 0.5f, clickMoveDistance = 1.8f, moveSmoothing = 15, longPressSpeed = 5, tiltAngle = 20, tiltSmoothing = 8;
    const float SlideDelay = 0.25f;

    public Button leftButton, rightButton;

    Picture look = null!;
    float targetX;
    float held;

    public bool canControl { get; private set; }

    protected override void OnCreate()
    {
        look = Node.Sprite(Props.Own, Width);
        look.Order = 3;
        leftButton.OnPress(() => Step(-1));
        rightButton.OnPress(() => Step(1));
    }

    public void EnableControl(bool enable)
    {
        canControl = enable;
        look.Tint = Color.White;
        targetX = Node.Position2D.X;
    }

    void Step(int way)
    {
        held = 0;
        MoveToPosition(targetX + way * clickMoveDistance);
    }

    void MoveToPosition(float x) => targetX = Math.Clamp(x, carHalfWidth - GlRoadController.Width / 2, GlRoadController.Width / 2 - carHalfWidth);

    protected override void OnUpdate()
    {
        if (!canControl) return;
        var way = Steering.Between(leftButton, rightButton);
        if (way != 0 && (held += Time.Delta) > SlideDelay) MoveToPosition(targetX + way * longPressSpeed * Time.Delta);
        if (way == 0 && !World.Pointer.IsOverInterface && Steering.ToPointer(this).X is var finger && finger != 0) MoveToPosition(Node.Position2D.X + finger * clickMoveDistance);
        var gap = targetX - Node.Position2D.X;
        Node.Position2D += new Vector2(gap * MathF.Min(1, moveSmoothing * Time.Delta / 2), 0);
        Node.Angle = float.Lerp(Math.Abs(Node.Angle) > 180 ? Node.Angle - 360 : Node.Angle, -Math.Clamp(gap, -1, 1) * tiltAngle, MathF.Min(1, tiltSmoothing * Time.Delta));
    }

    public void Crash()
    {
        EnableControl(false);
        look.Tint = Color.Hex("#FF9AA5");
        this.Shake(0.15f, 0.5f);
        this.TurnTo(25, 0.4f);
    }
}
