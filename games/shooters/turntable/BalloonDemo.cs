namespace Whale.Shooters.Turntable;

/// <summary>
/// A balloon circles around a wheel. The guide hand taps shortly before the balloon is in front of the gun, and the ball hits the balloon.
/// </summary>
sealed class BalloonDemo : Demo
{
    // The gun shoots, and the ball hits the balloon, after these fractions of the demo.
    const float ShotProgress = 0.6f;
    const float HitProgress = 0.68f;

    const float WheelRadius = 150;

    static readonly Vector2 Wheel = new(-230, 0);
    static readonly Vector2 Muzzle = new(190, 0);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9FF"));
        painter.Draw(Props.Gun, Rect.Around(Muzzle + new Vector2(90, -10), new(200, 110)));
        if (LoopProgress is > ShotProgress and < HitProgress)
        {
            var hitPosition = Wheel + new Vector2(WheelRadius + 70, 0); // a little in front of the balloon's middle
            var ball = Vector2.Lerp(Muzzle, hitPosition, Progress(ShotProgress, HitProgress));
            painter.Draw(Props.Ball, Rect.Around(ball, new(36)));
        }

        // When the ball hits the balloon, the balloon is in front of the gun.
        var angleFromGun = (LoopProgress - HitProgress) * 180;
        if (LoopProgress < HitProgress)
        {
            var look = Props.Balloons[Repetition % Props.Balloons.Length];
            // The balloon is drawn above the wheel, and then rotated around it. The gun is on the right of the wheel.
            const float gunAngle = -90;
            painter.SetOrigin(Wheel, gunAngle + angleFromGun);
            painter.Draw(look, Rect.Around(new(0, WheelRadius + 55), new(88, 110)));
        }

        var wheelAngle = angleFromGun / 2; // As in the game, the wheel is half as fast as the balloon.
        painter.SetOrigin(Wheel, wheelAngle);
        painter.Draw(Props.Wheel, Rect.Around(default, new(WheelRadius * 2)));
        painter.SetOrigin(default);
        DrawHand(painter, new(60, -110));
    }
}
