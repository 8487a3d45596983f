namespace Whale.Shooters.Archer;

/// <summary>Shows how to shoot balloons and raccoons by tapping them. The archer aims automatically, by flying up or down.</summary>
sealed class ArcherDemo : Demo
{
    const float Shot = 0.72f;
    const float Hit = 0.82f;

    /// <summary>The raccoon shoots after this fraction of the demo.</summary>
    const float Attack = 0.34f;

    /// <summary>The raccoon's arrow disappears after this fraction of the demo.</summary>
    const float Passed = 0.84f;

    static readonly Vector2 Balloon = new(290, 105), Raccoon = new(290, -95);

    protected override void Draw(Painter painter)
    {
        var isBalloon = Repetition % 2 == 0;
        var (side, target) = isBalloon ? (1, Balloon) : (-1, Raccoon);
        var progress = Ease.Smooth(Math.Clamp((LoopProgress - 0.47f) / 0.2f, 0, 1));
        var fox = new Vector2(-290, float.Lerp(-side, side, progress) * 90);
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9FF"));
        painter.Draw(Props.Cloud, Rect.Around(fox - new Vector2(0, 56), new(160, 74)));
        painter.Draw(Art.Emoji("fox"), Rect.Around(fox, new(110)));
        painter.Draw(Props.Bow, Rect.Around(fox + new Vector2(80, 0), new(56, 112)));
        if (LoopProgress is > Shot and < Hit) painter.Draw(Props.PlayerArrow, Rect.Around(Vector2.Lerp(fox + new Vector2(90, 0), target, (LoopProgress - Shot) / (Hit - Shot)), new(130, 40)));
        if (!isBalloon || LoopProgress < Hit) painter.Draw(Props.Balloons[Repetition / 2 % Props.Balloons.Length], Rect.Around(Balloon, new(100, 140)));
        if (isBalloon || LoopProgress < Hit) painter.Draw(Props.Raccoon, Rect.Around(Raccoon, new(112, 190)));
        if (LoopProgress is > Attack and < Passed) DrawAttack(painter, new(-290, -side * 90), (LoopProgress - Attack) / (Passed - Attack));
        if (LoopProgress >= Hit) painter.Draw(Art.Emoji("collision"), Rect.Around(target, new(130)));
        DrawHand(painter, target);
    }

    /// <summary>Draws the arrow that the raccoon shoots at the fox. It flies past, because the fox has moved away.</summary>
    static void DrawAttack(Painter painter, Vector2 fox, float fraction)
    {
        var from = Raccoon - new Vector2(70, 40);
        var direction = (fox - from) * 1.4f;
        painter.SetOrigin(from + direction * fraction, Angles.FromDirection(direction));
        painter.Draw(Props.EnemyArrow, Rect.Around(default, new(130, 40)));
        painter.SetOrigin(default);
    }
}
