namespace Whale.Shooters.Crosshair;

/// <summary>The guide hand drags the crosshair onto the plane and lifts the finger.</summary>
sealed class AimingDemo : Demo
{
    static readonly Vector2 Start = new(-260, -90), Goal = new(190, 60);

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        if (PressProgress < 1) painter.Draw(Props.BluePlane, Rect.Around(Goal - new Vector2(190 * (1 - PressProgress), 0), new(250, 162)));
        else painter.Draw(Art.Emoji("parachute"), Rect.Around(Goal, new(150)));
        var aim = Vector2.Lerp(Start, Goal, Ease.Smooth(PressProgress));
        painter.Draw(Props.Crosshair, Rect.Around(aim, new(150)));
        DrawHand(painter, aim - new Vector2(0, 30));
    }
}
