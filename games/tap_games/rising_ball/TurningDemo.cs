namespace Whale.TapGames.RisingBall;

/// <summary>The guide hand turns the platform, and the ball falls through the gap.</summary>
sealed class TurningDemo : Demo
{
    const float Through = 0.7f;

    /// <summary>Height at which the platform starts, and distance that the platform rises.</summary>
    const float Low = -50, Climb = 110;

    static readonly Art Spikes = Art.Svg(660, 70,
        $"""<path fill="#E8304F" d="M0 0H660V22{string.Concat(Enumerable.Range(0, 11).Select(i => $"L{630 - i * 60} 70L{600 - i * 60} 22"))}Z"/>""");

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4FA6E2"));
        painter.RoundedRect(Rect.Around(default, new(120, Area.Size.Y)), 0, Color.Hex("#F4F8FF"));
        painter.Draw(Spikes, Rect.Around(new(0, Area.Max.Y - 35), new(660, 70)));
        if (Repetition % 2 == 0) Fall(painter);
        else Rise(painter);
    }

    void Fall(Painter painter)
    {
        var distance = 200 * Ease.Smooth(PressProgress);
        DrawRing(painter, Low, distance - 200);
        DrawRing(painter, Low - 130, 180);
        DrawBall(painter, LoopProgress < Through ? Low + 50 + Hop(60) : float.Lerp(Low + 50, Low - 80, MathF.Min(1, (LoopProgress - Through) * 8)));
        DrawHand(painter, new(distance - 60, Low - 60));
    }

    void Rise(Painter painter)
    {
        var fraction = MathF.Min(1, LoopProgress / Through);
        DrawRing(painter, Low + Climb * fraction, -200);
        DrawRing(painter, Low - 130 + Climb * fraction, 180);
        DrawBall(painter, Low + 50 + Climb * fraction + Hop(60 * (1 - fraction)));
        if (fraction == 1) DrawCross(painter, new(90, Low + 60 + Climb));
    }

    float Hop(float height) => height * MathF.Abs(MathF.Sin(LoopProgress / Through * MathF.PI * 3));

    static void DrawBall(Painter painter, float y)
    {
        painter.Circle(new(0, y), 64, Theme.Ink);
        painter.Circle(new(0, y), 54, Theme.Pink);
    }

    static void DrawRing(Painter painter, float y, float gap)
    {
        painter.RoundedRect(new(new(-330, y - 18), new(gap - 60, y + 18)), 16, Color.Hex("#FFC531"));
        painter.RoundedRect(new(new(gap + 60, y - 18), new(330, y + 18)), 16, Color.Hex("#FFC531"));
    }
}
