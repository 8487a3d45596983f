namespace Whale.TapGames.BirdCatch;

/// <summary>The guide hand drags the joystick, and the plane flies to a bird.</summary>
sealed class ChaseDemo : Demo
{
    /// <summary>Position of the plane at the beginning of the demo.</summary>
    static readonly Vector2 Start = new(-60, -90);

    /// <summary>Position of the bird.</summary>
    static readonly Vector2 Bird = new(300, 90);

    /// <summary>Position of the joystick.</summary>
    static readonly Vector2 Stick = new(-330, -40);

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        var isCaught = PressProgress == 1;
        if (isCaught) painter.Draw(Art.Emoji("glowing-star"), Rect.Around(Bird, new(130)));
        else DrawBird(painter);

        var planeEnd = Bird - new Vector2(70, 30);
        var planePosition = Vector2.Lerp(Start, planeEnd, Ease.Smooth(PressProgress));
        painter.SetOrigin(planePosition, angle: IsPressing ? 20 : 0);
        painter.Draw(Props.Plane, Rect.Around(default, new(220, 165)));
        painter.SetOrigin(default);

        // The hand pulls the knob to the edge of the joystick at the beginning of the flight, and holds it there.
        var pull = Math.Min(1, PressProgress * 6);
        var direction = IsPressing ? Vector2.Normalize(Bird - Start) * pull : default;
        DrawJoystick(painter, Stick, direction);
    }

    static void DrawBird(Painter painter)
    {
        painter.Draw(Props.Birds[0], Rect.Around(Bird, new(110)));
        painter.Draw(Props.Wing, Rect.Around(Bird + new Vector2(-20, 24), new(46)));
    }
}
