namespace Whale.Shooters.PlanetDefence;

/// <summary>The guide hand touches a ship. The rocket flies around the planet to that side and shoots the ship down.</summary>
sealed class DefenceDemo : Demo
{
    /// <summary>The rocket has flown over the top of the planet to the ship after this fraction of the demo.</summary>
    const float FlightEnd = 0.58f;

    // The rocket shoots, and the bullet hits the ship, after these fractions of the demo.
    const float ShotProgress = 0.6f;
    const float HitProgress = 0.7f;

    /// <summary>Distance between the centre of the planet and the rocket.</summary>
    const float OrbitRadius = 135;

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        // The ship comes from the right and from the left alternately.
        var side = Repetition % 2 == 0 ? 1 : -1;
        var ship = new Vector2(side * (330 - 40 * LoopProgress), 40);
        // Angles around the planet, counter-clockwise from the right. The top is at 90 degrees. The ship is a little above the planet's
        // middle, so it is less than 90 degrees from the top.
        const float shipAngleFromTop = 83;
        var shipAngle = 90 - side * shipAngleFromTop;
        var oppositeAngle = 90 + side * shipAngleFromTop;
        var flightProgress = Ease.Smooth(Progress(PressStart, FlightEnd));
        var rocketAngle = float.Lerp(oppositeAngle, shipAngle, flightProgress);
        var rocket = Angles.Direction(rocketAngle) * OrbitRadius;

        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        painter.Draw(Props.Planet, Rect.Around(default, new(180)));
        var isHit = LoopProgress >= HitProgress;
        if (isHit)
        {
            painter.Draw(Art.Emoji("collision"), Rect.Around(ship, new(130)));
        }
        else
        {
            // In its picture, the ship's nose points up. It has to point to the planet.
            painter.SetOrigin(ship, side * 90);
            painter.Draw(Props.RedShip, Rect.Around(default, new(120)));
            painter.SetOrigin(default);
        }
        if (LoopProgress is > ShotProgress and < HitProgress)
        {
            var bullet = Vector2.Lerp(rocket, ship, Progress(ShotProgress, HitProgress));
            painter.Draw(Props.Bullet, Rect.Around(bullet, new(34)));
        }

        // In its picture, the rocket flies to the upper right, at 45 degrees.
        painter.SetOrigin(rocket, rocketAngle - 45);
        painter.Draw(Art.Emoji("rocket"), Rect.Around(default, new(96)));
        painter.SetOrigin(default);
        DrawHand(painter, ship);
    }
}
