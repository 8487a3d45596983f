namespace Whale.Runners.ColourBall;

/// <summary>
/// The ball rolls through a gate, which changes its colour. The hand swipes, and the ball hits another ball of the new colour.
/// </summary>
sealed class RollDemo : Demo
{
    const float Lane = 130, BallSize = 92, Gate = 90, Row = 330;

    /// <summary>The ball passes the gate after this fraction of the demo.</summary>
    const float Passing = 0.36f;

    protected override float PressSeconds => 0.6f;

    protected override void Draw(Painter painter)
    {
        var color = Props.Colors[(Repetition + 1) % 2 * 2];
        var direction = Repetition % 2 == 0 ? 1 : -1;
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#58BDF5"));
        for (var lane = -1; lane <= 1; lane++)
            painter.Fill(Rect.Around(new(lane * Lane, 0), new(Lane, Area.Size.Y)), Color.Hex(lane == 0 ? "#F3FAFF" : "#DDEFFB"));

        var come = (LoopProgress - Passing) * 700;
        var ball = Area.Min.Y + 70;
        painter.RoundedRect(Rect.Around(new(0, ball - come), new(Lane * 3 + 40, 34)), 17, color);
        var isTaken = come > Row - Gate;
        foreach (var (i, other) in Props.Colors.Index())
        {
            var lane = other == color ? direction : (i + (color == Props.Colors[0] ? 1 : 0)) % 2 == 0 ? 0 : -direction;
            if (other != color || !isTaken) Ball(new(lane * Lane, ball + Row - Gate - come), other);
        }
        Ball(new(direction * Lane * Ease.Smooth(Math.Clamp((PressProgress - 0.4f) * 3, 0, 1)), ball), come < 0 ? Props.Blue : color);
        DrawHand(painter, new(300 + direction * 90 * (PressProgress - 0.5f), -40));

        void Ball(Vector2 at, Color tint) => painter.Draw(Props.Ball, Rect.Around(at, new(BallSize)), color: tint);
    }
}
