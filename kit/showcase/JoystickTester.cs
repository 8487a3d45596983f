namespace Whale.Kit.Showcase;

/// <summary>
/// Shows the state of a joystick as numbers, and logs when a finger touches and releases it. The dot in its centre is green while
/// a finger holds it, otherwise yellow.
/// </summary>
public sealed class JoystickTester : Drawable
{
    public required Joystick joystickButton;
    public required Label debugText;

    bool isTouching;

    /// <summary>Position of the joystick's centre on the screen, in points.</summary>
    Vector2 joystickCenter => World.Viewport.ScreenPositionOf(joystickButton.Node);

    /// <summary>Distance from the centre at which the input is 1, in points.</summary>
    float joystickRadius => joystickButton.Radius;

    // A moment later, the layout has moved the joystick to its place.
    protected override void OnStart() => After(0, () => Log.Info($"[摇杆测试] 设置完成 - 中心: {joystickCenter}, 半径: {joystickRadius}"));

    protected override void OnUpdate()
    {
        // Here, isTouching still has its value of the previous frame.
        var finger = joystickButton.FingerPoint;
        if (finger is { } point && !isTouching)
            Log.Info($"[摇杆测试] 触摸开始 - 位置: {point}, 距离: {Vector2.Distance(point, joystickCenter)}");
        if (finger == null && isTouching) Log.Info("[摇杆测试] 触摸结束");
        isTouching = finger != null;

        var input = joystickButton.Direction;
        debugText.Text = $"""
            摇杆状态:
            触摸中: {isTouching}
            输入X: {input.X:F2}
            输入Y: {input.Y:F2}
            中心位置: {joystickCenter:F0}
            半径: {joystickRadius:F1}
            """;
    }

    protected override void Draw(Painter painter)
    {
        var color = isTouching ? Theme.Green : Theme.Yellow;
        painter.Circle(Area.Center, 20, color);
    }
}
