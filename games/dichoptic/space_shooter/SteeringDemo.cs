namespace Whale.Dichoptic.SpaceShooter;

/// <summary>Shows how to play: the hand holds down an arrow button until the ship is below the enemy, and then the ship shoots.</summary>
sealed class SteeringDemo : Demo
{
    const float Hit = 0.8f;

    static readonly Vector2 Button = new(350, -100);

    protected override void Draw(Painter painter)
    {
        var side = Repetition % 2 == 0 ? 1 : -1;
        var x = side * 300 * Ease.Smooth(Math.Clamp((LoopProgress - 0.4f) / 0.2f, 0, 1)) - side * 150;
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        painter.Draw(LoopProgress < Hit ? Props.Octopus : Art.Emoji("collision"), Rect.Around(new(side * 150, 95), new(130)));
        if (LoopProgress is > 0.62f and < Hit) painter.Draw(Props.Bullet, Rect.Around(new(side * 150, float.Lerp(-20, 90, (LoopProgress - 0.62f) / (Hit - 0.62f))), new(26, 60)));
        DrawButton(painter, Button with { X = -Button.X }, Icons.Left, Theme.Blue, IsTapping && side < 0);
        DrawButton(painter, Button, Icons.Right, Theme.Blue, IsTapping && side > 0);
        painter.SetOrigin(new(x, -100), 45);
        painter.Draw(Art.Emoji("rocket"), Rect.Around(default, new(140)));
        painter.SetOrigin(default);
        DrawHand(painter, Button with { X = Button.X * side });
    }
}
