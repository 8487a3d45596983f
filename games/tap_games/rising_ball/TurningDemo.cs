namespace Whale.TapGames.RisingBall;

/// <summary>
/// The guide hand turns the platform, and the ball falls through the gap. Every other time nobody turns the platform, and the ball hits the
/// spikes.
/// </summary>
sealed class TurningDemo : Demo
{
    /// <summary>
    /// Progress of the demo, from 0 to 1, at which the ball falls through the gap or hits the spikes. By then, the hand has almost finished
    /// its drag, so the gap is below the ball.
    /// </summary>
    const float EndProgress = 0.7f;

    /// <summary>Duration of the ball's fall to the next platform, as a fraction of the demo.</summary>
    const float FallDuration = 0.125f;

    /// <summary>Vertical position at which the platform starts.</summary>
    const float StartY = -50;

    /// <summary>Distance that the platform rises if nobody turns it.</summary>
    const float RiseDistance = 110;

    /// <summary>Distance between the two platforms.</summary>
    const float PlatformDistance = 130;

    /// <summary>Distance from the centre of a platform to the centre of a ball that lies on it.</summary>
    const float BallDistance = 50;

    static readonly Art Spikes = Art.Svg(660, 70, $"""<path fill="#E8304F" d="M0 0H660V22{SpikyEdge()}Z"/>""");

    protected override float PressSeconds => 1.2f;

    /// <summary>Returns the part of an SVG path that draws eleven spikes, from right to left.</summary>
    static string SpikyEdge() => string.Concat(Enumerable.Range(0, 11).Select(i => $"L{630 - i * 60} 70L{600 - i * 60} 22"));

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4FA6E2"));
        painter.RoundedRect(Rect.Around(default, new(120, Area.Size.Y)), 0, Color.Hex("#F4F8FF"));
        painter.Draw(Spikes, Rect.Around(new(0, Area.Max.Y - 35), new(660, 70)));
        if (Repetition % 2 == 0) Fall(painter);
        else Rise(painter);
    }

    /// <summary>Draws a hand that drags the gap below the ball, which then falls through.</summary>
    void Fall(Painter painter)
    {
        var dragDistance = 200 * Ease.Smooth(PressProgress);
        DrawPlatform(painter, StartY, gapX: dragDistance - 200);
        DrawPlatform(painter, StartY - PlatformDistance, gapX: 180);
        DrawBall(painter, FallingBallY());
        DrawHand(painter, new(dragDistance - 60, StartY - 60));
    }

    float FallingBallY()
    {
        if (LoopProgress < EndProgress) return StartY + BallDistance + HopHeight(60);
        var fallProgress = MathF.Min(1, (LoopProgress - EndProgress) / FallDuration);
        return float.Lerp(StartY + BallDistance, StartY - PlatformDistance + BallDistance, fallProgress);
    }

    /// <summary>Draws a platform that carries the ball up to the spikes.</summary>
    void Rise(Painter painter)
    {
        var progress = MathF.Min(1, LoopProgress / EndProgress);
        var distance = RiseDistance * progress;
        DrawPlatform(painter, StartY + distance, gapX: -200);
        DrawPlatform(painter, StartY - PlatformDistance + distance, gapX: 180);
        // The ball hops less and less high, because the spikes come closer.
        DrawBall(painter, StartY + BallDistance + distance + HopHeight(60 * (1 - progress)));
        if (progress == 1) DrawCross(painter, new(90, StartY + 60 + RiseDistance));
    }

    /// <summary>Returns the current height of a ball that hops three times until <see cref="EndProgress"/>.</summary>
    float HopHeight(float maxHeight) => maxHeight * MathF.Abs(MathF.Sin(LoopProgress / EndProgress * MathF.PI * 3));

    static void DrawBall(Painter painter, float y)
    {
        painter.Circle(new(0, y), 64, Theme.Ink);
        painter.Circle(new(0, y), 54, Theme.Pink);
    }

    /// <param name="gapX">Horizontal position of the gap's centre.</param>
    static void DrawPlatform(Painter painter, float y, float gapX)
    {
        painter.RoundedRect(new(new(-330, y - 18), new(gapX - 60, y + 18)), 16, Color.Hex("#FFC531"));
        painter.RoundedRect(new(new(gapX + 60, y - 18), new(330, y + 18)), 16, Color.Hex("#FFC531"));
    }
}
