namespace Whale.PlacementPuzzles.CarPark;

/// <summary>The guide hand taps a car with a free path. The car drives up, becomes a cannon and shoots the monster.</summary>
sealed class CannonDemo : Demo
{
    // Durations of the car's drive and of the shot, and the time at which the cannon shoots, as fractions of the demo.
    const float DriveDuration = 0.15f;
    const float ShotStart = 0.75f;
    const float ShotDuration = 0.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#7D8FB0"));

        // The parked cars.
        for (var i = -2; i <= 2; i++)
        {
            var isTappedCar = i == 0;
            if (isTappedCar) continue;
            var color = Math.Abs(i) % 2 + 1;
            DrawTurned(painter, Props.Cars[color], new(i * 115, -110), angle: i > 0 ? 90 : -90, width: 112);
        }

        // The slot, with the tapped car or its cannon.
        painter.RoundedRect(Rect.Around(new(0, 90), new(120)), 24, Theme.White.WithAlpha(0.5f));
        var driveProgress = Ease.Smooth(Progress(PressStart, PressStart + DriveDuration));
        var carPosition = new Vector2(0, -110 + 200 * driveProgress);
        if (driveProgress < 1) DrawTurned(painter, Props.Cars[0], carPosition, angle: 0, width: 112);
        else DrawTurned(painter, Props.Cannons[0], carPosition, angle: -90, width: 115);

        // The monster and the shot.
        var shotProgress = Math.Clamp((LoopProgress - ShotStart) / ShotDuration, 0, 1);
        var monsterPosition = new Vector2(280 - 60 * LoopProgress, 100);
        if (shotProgress is > 0 and < 1)
        {
            var ballPosition = Vector2.Lerp(carPosition, monsterPosition, shotProgress);
            painter.Draw(Props.Ball, Rect.Around(ballPosition, new(34)));
        }
        painter.Draw(Art.Emoji(shotProgress < 1 ? "alien-monster" : "collision"), Rect.Around(monsterPosition, new(125)));
        DrawHand(painter, new(0, -120));
    }

    static void DrawTurned(Painter painter, Art art, Vector2 position, float angle, float width)
    {
        painter.SetOrigin(position, angle);
        painter.Draw(art, Rect.Around(default, new(width)));
        painter.SetOrigin(default);
    }
}
