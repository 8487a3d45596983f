namespace Whale.Shooters.PlaneWar;

/// <summary>The finger leads the plane below a beetle, and the plane shoots by itself.</summary>
sealed class FlightExample : Example
{
    const float Hit = 0.84f;

    static readonly Art Ladybird = Props.InHelmet(Art.Icon("lady-beetle"));

    protected override float PressSeconds => 1;

    protected override void Draw(Painter painter)
    {
        var side = Round % 2 == 0 ? 1 : -1;
        var at = Vector2.Lerp(new(-side * 220, -70), new(side * 220, -70), Ease.Smooth(PressShare));
        painter.Plate(Area, Theme.Radius, Theme.Night);
        painter.Draw(Moment < Hit ? Ladybird : Art.Icon("collision"), Rect.Around(new(side * 220, 110), new(130)));
        if (Moment is > 0.7f and < Hit) painter.Draw(Props.Shot, Rect.Around(new(side * 220, float.Lerp(10, 100, (Moment - 0.7f) / (Hit - 0.7f))), new(24, 53)));
        painter.Draw(Props.Plane, Rect.Around(at, new(150)));
        DrawHand(painter, at - new Vector2(0, 30));
    }
}
