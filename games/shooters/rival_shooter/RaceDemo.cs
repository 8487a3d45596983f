namespace Whale.Shooters.RivalShooter;

/// <summary>Shows how to steer the ship below a flying saucer by holding a button. The ship shoots automatically.</summary>
sealed class RaceDemo : Demo
{
    const float Hit = 0.84f;

    static readonly Vector2 Button = new(350, -100);

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        var side = Repetition % 2 == 0 ? 1 : -1;
        var x = side * float.Lerp(-150, 150, PressProgress);
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        painter.Draw(LoopProgress < Hit ? Props.GreenSaucer : Art.Emoji("collision"), Rect.Around(new(side * 150, 105), new(150, 120)));
        if (LoopProgress is > 0.7f and < Hit) painter.Draw(Props.Bullet, Rect.Around(new(side * 150, float.Lerp(-10, 100, (LoopProgress - 0.7f) / (Hit - 0.7f))), new(26, 57)));
        DrawButton(painter, Button with { X = -Button.X }, Icons.Left, Theme.Blue, IsTapping && side < 0);
        DrawButton(painter, Button, Icons.Right, Theme.Blue, IsTapping && side > 0);
        painter.Draw(Props.Ships[0], Rect.Around(new(x, -95), new(125, 150)));
        DrawHand(painter, Button with { X = Button.X * side });
    }
}
