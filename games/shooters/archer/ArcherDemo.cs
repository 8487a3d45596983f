namespace Whale.Shooters.Archer;

/// <summary>Shows how to shoot balloons and raccoons by tapping them. The archer aims automatically, by flying up or down.</summary>
sealed class ArcherDemo : Demo
{
    // Between these fractions of the demo, the fox flies to the height of its target.
    const float FlightStart = 0.47f;
    const float FlightEnd = 0.67f;

    // The fox shoots, and its arrow hits the target, after these fractions of the demo.
    const float ShotProgress = 0.72f;
    const float HitProgress = 0.82f;

    // The raccoon shoots, and its arrow disappears, after these fractions of the demo.
    const float AttackProgress = 0.34f;
    const float AttackEndProgress = 0.84f;

    /// <summary>The fox flies from one height to the other, this far above and below the middle.</summary>
    const float FoxAmplitude = 90;

    const float FoxX = -290;

    static readonly Vector2 Balloon = new(290, 105);
    static readonly Vector2 Raccoon = new(290, -95);

    protected override void Draw(Painter painter)
    {
        // The fox shoots the upper target, the balloon, and the lower one, the raccoon, alternately.
        var isBalloonTarget = Repetition % 2 == 0;
        var target = isBalloonTarget ? Balloon : Raccoon;
        var targetSide = isBalloonTarget ? 1 : -1; // above or below the middle
        // The fox starts at the height of the other target.
        var flightProgress = Ease.Smooth(Progress(FlightStart, FlightEnd));
        var foxSide = float.Lerp(-targetSide, targetSide, flightProgress);
        var fox = new Vector2(FoxX, foxSide * FoxAmplitude);

        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9FF"));
        DrawFox(painter, fox);
        if (LoopProgress is > ShotProgress and < HitProgress)
        {
            var arrow = Vector2.Lerp(fox + new Vector2(90, 0), target, Progress(ShotProgress, HitProgress));
            painter.Draw(Props.PlayerArrow, Rect.Around(arrow, new(130, 40)));
        }

        var isHit = LoopProgress >= HitProgress;
        var isBalloonHit = isHit && isBalloonTarget;
        var isRaccoonHit = isHit && !isBalloonTarget;
        var balloon = Props.Balloons[Repetition / 2 % Props.Balloons.Length];
        if (!isBalloonHit) painter.Draw(balloon, Rect.Around(Balloon, new(100, 140)));
        if (!isRaccoonHit) painter.Draw(Props.Raccoon, Rect.Around(Raccoon, new(112, 190)));
        if (LoopProgress is > AttackProgress and < AttackEndProgress)
        {
            var initialFox = new Vector2(FoxX, -targetSide * FoxAmplitude);
            DrawAttack(painter, initialFox);
        }
        if (isHit) painter.Draw(Art.Emoji("collision"), Rect.Around(target, new(130)));
        DrawHand(painter, target);
    }

    static void DrawFox(Painter painter, Vector2 fox)
    {
        painter.Draw(Props.Cloud, Rect.Around(fox - new Vector2(0, 56), new(160, 74)));
        painter.Draw(Art.Emoji("fox"), Rect.Around(fox, new(110)));
        painter.Draw(Props.Bow, Rect.Around(fox + new Vector2(80, 0), new(56, 112)));
    }

    /// <summary>Draws the arrow that the raccoon shoots at the fox. It flies past, because the fox has moved away.</summary>
    void DrawAttack(Painter painter, Vector2 fox)
    {
        var start = Raccoon - new Vector2(70, 40);
        var path = (fox - start) * 1.4f;
        var arrow = start + path * Progress(AttackProgress, AttackEndProgress);
        painter.SetOrigin(arrow, Angles.FromDirection(path));
        painter.Draw(Props.EnemyArrow, Rect.Around(default, new(130, 40)));
        painter.SetOrigin(default);
    }
}
