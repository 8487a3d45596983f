namespace Whale.Shooters.RivalShooter;

/// <summary>
/// Shows how to steer the ship by holding a button. The ship flies below a saucer and shoots it automatically. In every third repetition,
/// the ship dodges a meteor instead.
/// </summary>
sealed class SaucerDemo : Demo
{
    // The ship shoots, and the bullet hits the saucer, after these fractions of the demo.
    const float ShotProgress = 0.7f;
    const float HitProgress = 0.84f;

    /// <summary>Horizontal distance between the middle and each of the two positions of the ship.</summary>
    const float SideX = 150;

    static readonly Vector2 RightButton = new(350, -100);
    static readonly Vector2 LeftButton = new(-350, -100);

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        // The ship flies to the right and to the left alternately.
        var fliesRight = Repetition % 2 == 0;
        var goalX = fliesRight ? SideX : -SideX;
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        if (Repetition % 3 == 2) DrawMeteor(painter, x: -goalX);
        else DrawSaucer(painter, x: goalX);

        DrawButton(painter, LeftButton, Icons.Left, Theme.Blue, isPressed: IsPressing && !fliesRight);
        DrawButton(painter, RightButton, Icons.Right, Theme.Blue, isPressed: IsPressing && fliesRight);
        var shipX = float.Lerp(-goalX, goalX, PressProgress);
        painter.Draw(Props.Ships[0], Rect.Around(new(shipX, -95), new(125, 150)));
        DrawHand(painter, fliesRight ? RightButton : LeftButton);
    }

    void DrawSaucer(Painter painter, float x)
    {
        var saucer = LoopProgress < HitProgress ? Props.GreenSaucer : Art.Emoji("collision");
        painter.Draw(saucer, Rect.Around(new(x, 105), new(150, 120)));
        if (LoopProgress is > ShotProgress and < HitProgress)
        {
            var bulletY = float.Lerp(-10, 100, Progress(ShotProgress, HitProgress));
            painter.Draw(Props.Bullet, Rect.Around(new(x, bulletY), new(26, 57)));
        }
    }

    /// <summary>Draws a meteor that comes down where the ship was at first.</summary>
    void DrawMeteor(Painter painter, float x)
    {
        var meteorY = float.Lerp(300, -160, LoopProgress);
        painter.Draw(Props.Meteor, Rect.Around(new(x, meteorY), new(160)));
    }
}
