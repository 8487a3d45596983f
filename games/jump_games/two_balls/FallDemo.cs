namespace Whale.Jumps.TwoBalls;

/// <summary>
/// The balls are about to hit a gate. The guide hand taps, and the balls leap up. When they come down, they have rotated and fit through
/// the gate.
/// </summary>
sealed class FallDemo : Demo
{
    const float Gap = 72, BeamHeight = -125;

    /// <summary>The balls leap up after this fraction of the demo.</summary>
    const float Leap = 0.45f;

    /// <summary>The balls reach their highest position after this fraction of the demo.</summary>
    const float Top = 0.62f;

    /// <summary>The balls are out of view after this fraction of the demo.</summary>
    const float Gone = 0.9f;

    const float Low = -45, High = 78;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9F5"));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var beam = Rect.Around(new(side * (Gap + 160), BeamHeight), new(320, 44));
            painter.RoundedRect(beam, 20, Color.Hex("#A8703F"));
        }
        var height = LoopProgress < Leap ? Low + 100 * (Leap - LoopProgress)
            : LoopProgress < Top ? float.Lerp(Low, High, Ease.Out((LoopProgress - Leap) / (Top - Leap)))
            : float.Lerp(High, Area.Min.Y - 140, Ease.In((LoopProgress - Top) / (Gone - Top)));
        var angle = 90 * Ease.Smooth(Math.Clamp(LoopProgress / Top, 0, 1));
        var direction = Angles.Direction(angle) * 55;
        var center = new Vector2(0, height);
        if (LoopProgress is > Leap and < Top) painter.Draw(Icons.Up, Rect.Around(new(-150, height), new(130)), color: Theme.Coral);
        painter.SetOrigin(center, angle);
        painter.RoundedRect(Rect.Around(default, new(110, 18)), 9, Theme.Green);
        painter.SetOrigin(default);
        foreach (var ball in (ReadOnlySpan<Vector2>)[center + direction, center - direction])
        {
            painter.Circle(ball, 72, Theme.Red);
            foreach (var x in (ReadOnlySpan<int>)[-12, 12])
            {
                painter.Circle(ball + new Vector2(x, 6), 22, Theme.White);
                painter.Circle(ball + new Vector2(x, 6), 11, Theme.Ink);
            }
        }
        if (LoopProgress > Gone - 0.1f) DrawTick(painter, new(0, 20));
        DrawHand(painter, new(300, -20));
    }
}
