namespace Whale.Shooters.PlaneWar;

/// <summary>
/// The finger drags the plane below a beetle, and the plane shoots by itself. In every third repetition the plane stays still, and a beetle
/// hits it.
/// </summary>
sealed class FlightDemo : Demo
{
    // The plane shoots, and destroys the beetle, after these fractions of the demo.
    const float ShotProgress = 0.7f;
    const float HitProgress = 0.84f;

    /// <summary>If the plane stays still, a beetle hits it after this fraction of the demo.</summary>
    const float BumpProgress = 0.45f;

    /// <summary>Horizontal distance between the middle and each of the two positions of the plane.</summary>
    const float SideX = 220;

    const float PlaneY = -70;

    static readonly Art Ladybird = Props.InHelmet(Art.Emoji("lady-beetle"));

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        switch (Repetition % 3)
        {
            case 0:
                DrawFlight(painter, goalX: SideX);
                break;
            case 1:
                DrawFlight(painter, goalX: -SideX);
                break;
            default:
                DrawBump(painter);
                break;
        }
    }

    /// <summary>Draws how the plane flies from the opposite side to the goal, and shoots the beetle there.</summary>
    void DrawFlight(Painter painter, float goalX)
    {
        var beetle = LoopProgress < HitProgress ? Ladybird : Art.Emoji("collision");
        painter.Draw(beetle, Rect.Around(new(goalX, 110), new(130)));
        if (LoopProgress is > ShotProgress and < HitProgress)
        {
            var shotY = float.Lerp(10, 100, Progress(ShotProgress, HitProgress));
            painter.Draw(Props.Shot, Rect.Around(new(goalX, shotY), new(24, 53)));
        }

        var plane = Vector2.Lerp(new(-goalX, PlaneY), new(goalX, PlaneY), Ease.Smooth(PressProgress));
        painter.Draw(Props.Plane, Rect.Around(plane, new(150)));
        DrawHand(painter, plane - new Vector2(0, 30));
    }

    /// <summary>Draws how a beetle sinks onto the plane, because the plane doesn't move.</summary>
    void DrawBump(Painter painter)
    {
        var plane = new Vector2(-SideX, PlaneY);
        painter.Draw(Props.Plane, Rect.Around(plane, new(150)));
        var beetleDistance = float.Lerp(300, 90, MathF.Min(1, LoopProgress / BumpProgress));
        painter.Draw(Ladybird, Rect.Around(plane + new Vector2(0, beetleDistance), new(130)));
        if (LoopProgress > BumpProgress) DrawCross(painter, plane + new Vector2(90, 40));
    }
}
