namespace Whale.Jumps.TwoBalls;

/// <summary>
/// The balls are about to hit a gate. The guide hand taps, and the balls leap up. When they come down, they have rotated and fit through
/// the gate.
/// </summary>
sealed class FallDemo : Demo
{
    /// <summary>Horizontal distance from the middle of the gate to each beam.</summary>
    const float HalfGapWidth = 72;

    const float GateY = -125;

    /// <summary>The balls reach their highest position after this fraction of the demo.</summary>
    const float LeapEnd = 0.62f;

    /// <summary>The balls are out of view after this fraction of the demo.</summary>
    const float FallEnd = 0.9f;

    /// <summary>Vertical position at which the balls leap up.</summary>
    const float LeapStartY = -45;

    const float HighestY = 78;

    /// <summary>Speed at which the balls sink before they leap up, in screen points per repetition of the demo.</summary>
    const float SinkingSpeed = 100;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE9F5"));
        DrawBeam(painter, centerX: -HalfGapWidth - 160);
        DrawBeam(painter, centerX: HalfGapWidth + 160);

        var ballsY = BallsY();
        var isLeaping = Progress(PressStart, LeapEnd) is > 0 and < 1;
        if (isLeaping) painter.Draw(Icons.Up, Rect.Around(new(-150, ballsY), new(130)), color: Theme.Coral);
        DrawBalls(painter, new(0, ballsY));
        if (LoopProgress > FallEnd - 0.1f) DrawTick(painter, new(0, 20));
        DrawHand(painter, new(300, -20));
    }

    static void DrawBeam(Painter painter, float centerX)
    {
        var beam = Rect.Around(new(centerX, GateY), new(320, 44));
        painter.RoundedRect(beam, 20, Color.Hex("#A8703F"));
    }

    /// <summary>Returns the vertical position of the balls, which sink, leap up and fall through the gate.</summary>
    float BallsY()
    {
        if (LoopProgress < PressStart) return LeapStartY + SinkingSpeed * (PressStart - LoopProgress);
        if (LoopProgress < LeapEnd) return float.Lerp(LeapStartY, HighestY, Ease.Out(Progress(PressStart, LeapEnd)));
        return float.Lerp(HighestY, Area.Min.Y - 140, Ease.In(Progress(LeapEnd, FallEnd)));
    }

    void DrawBalls(Painter painter, Vector2 center)
    {
        // As in the game, the balls rotate all the time. Their rod is horizontal at first, and vertical at the top of the leap.
        var angle = 90 * Ease.Smooth(Math.Clamp(LoopProgress / LeapEnd, 0, 1));
        painter.SetOrigin(center, angle);
        painter.RoundedRect(Rect.Around(default, new(110, 18)), 9, Theme.Green);
        painter.SetOrigin(default);

        var centerToBall = Angles.Direction(angle) * 55;
        DrawBall(painter, center + centerToBall);
        DrawBall(painter, center - centerToBall);
    }

    static void DrawBall(Painter painter, Vector2 center)
    {
        painter.Circle(center, width: 72, Theme.Red);
        DrawEye(painter, center + new Vector2(-12, 6));
        DrawEye(painter, center + new Vector2(12, 6));
    }

    static void DrawEye(Painter painter, Vector2 center)
    {
        painter.Circle(center, width: 22, Theme.White);
        painter.Circle(center, width: 11, Theme.Ink);
    }
}
