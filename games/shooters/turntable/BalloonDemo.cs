namespace Whale.Shooters.Turntable;

/// <summary>
/// A balloon rotates with the wheel. The guide hand taps shortly before the balloon is in front of the gun, and the ball hits the balloon.
/// </summary>
sealed class BalloonDemo : Demo
{
    const float Shot = 0.56f;
    const float Hit = 0.64f;
    const float Rim = 150;

    static readonly Vector2 Wheel = new(-230, 0);
    static readonly Vector2 Muzzle = new(190, 0);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9FF"));
        painter.Draw(Props.Gun, Rect.Around(Muzzle + new Vector2(90, -10), new(200, 110)));
        if (LoopProgress is > Shot and < Hit)
        {
            var ball = Vector2.Lerp(Muzzle, Wheel + new Vector2(Rim + 70, 0), (LoopProgress - Shot) / (Hit - Shot));
            painter.Draw(Props.Ball, Rect.Around(ball, new(36)));
        }
        var rotation = (LoopProgress - Hit) * 180;
        if (LoopProgress < Hit)
        {
            painter.SetOrigin(Wheel, rotation - 90);
            painter.Draw(Props.Balloons[Repetition % Props.Balloons.Length], Rect.Around(new(0, Rim + 55), new(88, 110)));
        }
        painter.SetOrigin(Wheel, rotation / 2);
        painter.Draw(Props.Wheel, Rect.Around(default, new(Rim * 2)));
        painter.SetOrigin(default);
        DrawHand(painter, new(60, -110));
    }
}
