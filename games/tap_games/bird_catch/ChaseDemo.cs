namespace Whale.TapGames.BirdCatch;

/// <summary>The guide hand drags the joystick, and the plane flies to a bird.</summary>
sealed class ChaseDemo : Demo
{
    static readonly Vector2 PlaneStart = new(-60, -90);
    static readonly Vector2 BirdPosition = new(300, 90);
    static readonly Vector2 JoystickPosition = new(-330, -40);

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        var isCaught = PressProgress == 1;
        if (isCaught) painter.Draw(Art.Emoji("glowing-star"), Rect.Around(BirdPosition, new(130)));
        else DrawBird(painter);

        var planeEnd = BirdPosition - new Vector2(70, 30);
        var planePosition = Vector2.Lerp(PlaneStart, planeEnd, Ease.Smooth(PressProgress));
        painter.SetOrigin(planePosition, angle: IsPressing ? 20 : 0);
        painter.Draw(Props.Plane, Rect.Around(default, new(220, 165)));
        painter.SetOrigin(default);

        // The hand pulls the knob to the edge of the joystick at the beginning of the flight, and holds it there.
        var pull = Math.Min(1, PressProgress * 6);
        var direction = IsPressing ? Vector2.Normalize(BirdPosition - PlaneStart) * pull : default;
        DrawJoystick(painter, JoystickPosition, direction);
    }

    static void DrawBird(Painter painter)
    {
        painter.Draw(Props.Birds[0], Rect.Around(BirdPosition, new(110)));
        painter.Draw(Props.Wing, Rect.Around(BirdPosition + new Vector2(-20, 24), new(46)));
    }
}
