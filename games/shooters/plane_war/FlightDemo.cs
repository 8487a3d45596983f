namespace Whale.Shooters.PlaneWar;

/// <summary>
/// The finger drags the plane below a beetle, and the plane shoots by itself. In every third repetition the plane stays still, and a beetle
/// hits it.
/// </summary>
sealed class FlightDemo : Demo
{
    const float Hit = 0.84f, Bump = 0.45f;

    static readonly Art Ladybird = Props.InHelmet(Art.Emoji("lady-beetle"));

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        if (Repetition % 3 == 2) DrawBump(painter);
        else DrawFlight(painter, side: Repetition % 3 == 0 ? 1 : -1);
    }

    void DrawFlight(Painter painter, int side)
    {
        var at = Vector2.Lerp(new(-side * 220, -70), new(side * 220, -70), Ease.Smooth(PressProgress));
        painter.Draw(LoopProgress < Hit ? Ladybird : Art.Emoji("collision"), Rect.Around(new(side * 220, 110), new(130)));
        if (LoopProgress is > 0.7f and < Hit) painter.Draw(Props.Shot, Rect.Around(new(side * 220, float.Lerp(10, 100, (LoopProgress - 0.7f) / (Hit - 0.7f))), new(24, 53)));
        painter.Draw(Props.Plane, Rect.Around(at, new(150)));
        DrawHand(painter, at - new Vector2(0, 30));
    }

    void DrawBump(Painter painter)
    {
        var plane = new Vector2(-220, -70);
        painter.Draw(Props.Plane, Rect.Around(plane, new(150)));
        painter.Draw(Ladybird, Rect.Around(plane + new Vector2(0, float.Lerp(300, 90, MathF.Min(1, LoopProgress / Bump))), new(130)));
        if (LoopProgress > Bump) DrawCross(painter, plane + new Vector2(90, 40));
    }
}
