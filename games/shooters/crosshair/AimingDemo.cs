namespace Whale.Shooters.Crosshair;

/// <summary>The guide hand drags the crosshair onto the plane and lifts the finger.</summary>
sealed class AimingDemo : Demo
{
    /// <summary>Position of the crosshair before the drag.</summary>
    static readonly Vector2 Start = new(-260, -90);

    /// <summary>Position at which the crosshair meets the plane.</summary>
    static readonly Vector2 Goal = new(190, 60);

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        var isHit = PressProgress >= 1;
        if (isHit)
        {
            painter.Draw(Art.Emoji("parachute"), Rect.Around(Goal, new(150)));
        }
        else
        {
            var planeStart = Goal with { X = 0 };
            var plane = Vector2.Lerp(planeStart, Goal, PressProgress);
            painter.Draw(Props.BluePlane, Rect.Around(plane, new(250, 162)));
        }

        var crosshair = Vector2.Lerp(Start, Goal, Ease.Smooth(PressProgress));
        painter.Draw(Props.Crosshair, Rect.Around(crosshair, new(150)));
        DrawHand(painter, crosshair - new Vector2(0, 30));
    }
}
