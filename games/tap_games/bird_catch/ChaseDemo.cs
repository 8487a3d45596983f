namespace Whale.TapGames.BirdCatch;

/// <summary>The guide hand drags the joystick, and the plane flies to a bird.</summary>
sealed class ChaseDemo : Demo
{
    static readonly Vector2 Start = new(-60, -90), Bird = new(300, 90), Stick = new(-330, -40);

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        if (PressProgress < 1)
        {
            painter.Draw(Props.Birds[0], Rect.Around(Bird, new(110)));
            painter.Draw(Props.Wing, Rect.Around(Bird + new Vector2(-20, 24), new(46)));
        }
        else painter.Draw(Art.Emoji("glowing-star"), Rect.Around(Bird, new(130)));
        painter.SetOrigin(Vector2.Lerp(Start, Bird - new Vector2(70, 30), Ease.Smooth(PressProgress)), IsTapping ? 20 : 0);
        painter.Draw(Props.Plane, Rect.Around(default, new(220, 165)));
        painter.SetOrigin(default);

        DrawJoystick(painter, Stick, IsTapping ? Vector2.Normalize(Bird - Start) * Math.Min(1, PressProgress * 6) : default);
    }
}
