namespace Whale.Shooters.PlanetDefence;

/// <summary>The guide hand touches a ship. The rocket flies around the planet to that side and shoots the ship down.</summary>
sealed class DefenceDemo : Demo
{
    const float Shot = 0.6f;
    const float Hit = 0.7f;
    const float Orbit = 135;

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        var side = Repetition % 2 == 0 ? 1 : -1;
        var ship = new Vector2(side * (330 - 40 * LoopProgress), 40);
        var progress = Ease.Smooth(Math.Clamp((LoopProgress - 0.36f) / 0.22f, 0, 1));
        var angle = 90 - side * float.Lerp(-83, 83, progress);
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        painter.Draw(Props.Planet, Rect.Around(default, new(180)));
        if (LoopProgress < Hit)
        {
            painter.SetOrigin(ship, side * 90);
            painter.Draw(Props.RedShip, Rect.Around(default, new(120)));
            painter.SetOrigin(default);
        }
        else painter.Draw(Art.Emoji("collision"), Rect.Around(ship, new(130)));
        var muzzle = Angles.Direction(angle) * Orbit;
        if (LoopProgress is > Shot and < Hit) painter.Draw(Props.Bullet, Rect.Around(Vector2.Lerp(muzzle, ship, (LoopProgress - Shot) / (Hit - Shot)), new(34)));
        painter.SetOrigin(muzzle, angle - 45);
        painter.Draw(Art.Emoji("rocket"), Rect.Around(default, new(96)));
        painter.SetOrigin(default);
        DrawHand(painter, ship);
    }
}
