namespace Whale.Shooters.Archer;

/// <summary>Shows how to shoot balloons and raccoons by tapping them. The archer aims automatically, by flying up or down.</summary>
sealed class ArcherDemo : Demo
{
    /// <summary>The fox is at the height of its target after this fraction of the demo.</summary>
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

    static readonly Vector2 BalloonPosition = new(290, 105);
    static readonly Vector2 RaccoonPosition = new(290, -95);

    protected override void Draw(Painter painter)
    {
        // The fox shoots the upper target, the balloon, and the lower one, the raccoon, alternately.
        var isBalloonTarget = Repetition % 2 == 0;
        var target = isBalloonTarget ? BalloonPosition : RaccoonPosition;
        var targetSide = isBalloonTarget ? 1 : -1; // above or below the middle
        // The fox starts at the height of the other target.
        var flightProgress = Ease.Smooth(Progress(PressStart, FlightEnd));
        var foxSide = float.Lerp(-targetSide, targetSide, flightProgress);
        var foxPosition = new Vector2(FoxX, foxSide * FoxAmplitude);

        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9FF"));
        DrawFox(painter, foxPosition);
        if (LoopProgress is > ShotProgress and < HitProgress)
        {
            var arrow = Vector2.Lerp(foxPosition + new Vector2(90, 0), target, Progress(ShotProgress, HitProgress));
            painter.Draw(Props.PlayerArrow, Rect.Around(arrow, new(130, 40)));
        }

        var isHit = LoopProgress >= HitProgress;
        var isBalloonHit = isHit && isBalloonTarget;
        var isRaccoonHit = isHit && !isBalloonTarget;
        var pairOfRepetitions = Repetition / 2; // In each pair, the fox shoots both targets.
        var balloonLook = Props.Balloons[pairOfRepetitions % Props.Balloons.Length];
        if (!isBalloonHit) painter.Draw(balloonLook, Rect.Around(BalloonPosition, new(100, 140)));
        if (!isRaccoonHit) painter.Draw(Props.Raccoon, Rect.Around(RaccoonPosition, new(112, 190)));
        if (LoopProgress is > AttackProgress and < AttackEndProgress)
        {
            var initialFoxPosition = new Vector2(FoxX, -targetSide * FoxAmplitude);
            DrawAttack(painter, initialFoxPosition);
        }
        if (isHit) painter.Draw(Art.Emoji("collision"), Rect.Around(target, new(130)));
        DrawHand(painter, target);
    }

    static void DrawFox(Painter painter, Vector2 position)
    {
        painter.Draw(Props.Cloud, Rect.Around(position - new Vector2(0, 56), new(160, 74)));
        painter.Draw(Art.Emoji("fox"), Rect.Around(position, new(110)));
        painter.Draw(Props.Bow, Rect.Around(position + new Vector2(80, 0), new(56, 112)));
    }

    /// <summary>Draws the arrow that the raccoon shoots at the fox. It flies past, because the fox has moved away.</summary>
    void DrawAttack(Painter painter, Vector2 foxPosition)
    {
        var start = RaccoonPosition - new Vector2(70, 40);
        var path = (foxPosition - start) * 1.4f;
        var arrow = start + path * Progress(AttackProgress, AttackEndProgress);
        painter.SetOrigin(arrow, Angles.FromDirection(path));
        painter.Draw(Props.EnemyArrow, Rect.Around(default, new(130, 40)));
        painter.SetOrigin(default);
    }
}
