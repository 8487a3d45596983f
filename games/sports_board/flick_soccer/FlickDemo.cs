namespace Whale.SportsBoard.FlickSoccer;

/// <summary>The guide hand pulls a disc back and lets go. The disc then shoots the ball into the goal.</summary>
sealed class FlickDemo : Demo
{
    const float DiscSize = 120;

    /// <summary>The disc hits the ball when their centres are this far apart.</summary>
    const float HitDistance = 90;

    /// <summary>The ball is in the goal after this fraction of the demo. The disc begins to move when the hand lets go.</summary>
    const float FlightEnd = 0.9f;

    static readonly Vector2 DiscStart = new(-210, 20);
    static readonly Vector2 BallStart = new(30, 40);
    static readonly Vector2 Goal = new(370, 40);

    /// <summary>The offset by which the hand pulls the disc back.</summary>
    static readonly Vector2 Pull = new(-130, -20);

    /// <summary>
    /// The demo doesn't appear during a match, because it would cover the field, and the guide hand already shows what to do.
    /// </summary>
    public override bool ReappearsDuringRound => false;

    protected override float PressSeconds => 1.1f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Field.All[0].LightStripe);
        painter.RoundedRect(Rect.Around(Goal, new(110, 220)), 20, Theme.White);
        painter.RoundedRect(Rect.Around(Goal, new(84, 194)), 12, Field.All[0].Surroundings);

        var direction = Vector2.Normalize(BallStart - DiscStart);
        if (IsPressing)
        {
            var arrowLength = 60 + 110 * PressProgress;
            AimArrow.DrawArrow(painter, DiscStart + direction * 70, direction, arrowLength, PressProgress);
            painter.SetOrigin(default); // DrawArrow has moved the origin.
        }

        // In the first half of the flight the disc moves, and in the second half the ball.
        var flight = Progress(PressEnd, FlightEnd);
        var disc = Vector2.Lerp(DiscStart, BallStart - direction * HitDistance, Math.Min(1, flight * 2));
        var ball = Vector2.Lerp(BallStart, Goal, Math.Max(0, flight * 2 - 1));
        painter.Draw(Props.Discs[0][0], Rect.Around(disc, new(DiscSize)));
        painter.Draw(Props.Ball, Rect.Around(ball, new(76)));
        DrawHand(painter, DiscStart + Pull * PressProgress);
    }
}
