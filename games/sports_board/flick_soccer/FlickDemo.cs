namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The guide hand pulls a disc back and lets go. The disc then shoots the ball into the goal.</summary>
sealed class FlickDemo : Demo
{
    const float DiscSize = 120;

    static readonly Vector2 Disc = new(-210, 20), Pull = new(-130, -20), Ball = new(30, 40), Goal = new(370, 40);

    public override bool AppearsWhenIdle => false;

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Field.All[0].Light);
        painter.RoundedRect(Rect.Around(Goal, new(110, 220)), 20, Theme.White);
        painter.RoundedRect(Rect.Around(Goal, new(84, 194)), 12, Field.All[0].Around);
        var flight = IsTapping || PressProgress == 0 ? 0 : Math.Clamp((LoopProgress - 0.74f) / 0.16f, 0, 1);
        var direction = Vector2.Normalize(Ball - Disc);
        var (disc, ball) = (Vector2.Lerp(Disc, Ball - direction * 90, Math.Min(1, flight * 2)), Vector2.Lerp(Ball, Goal, Math.Max(0, flight * 2 - 1)));
        if (IsTapping)
        {
            AimArrow.DrawArrow(painter, Disc + direction * 70, direction, 60 + 110 * PressProgress, PressProgress);
            painter.SetOrigin(default);
        }
        painter.Draw(Props.Discs[0][0], Rect.Around(disc, new(DiscSize)));
        painter.Draw(Props.Ball, Rect.Around(ball, new(76)));
        DrawHand(painter, Disc + Pull * (flight > 0 ? 1 : PressProgress));
    }
}
