namespace Whale.Runners.ZigZagTunnel;

/// <summary>When the ball reaches a bend, the hand taps beside the path, and the ball turns.</summary>
sealed class TurnDemo : Demo
{
    /// <summary>Progress of the demo at which the ball turns, from 0 to 1.</summary>
    const float TurnProgress = 0.5f;

    static readonly Vector2 Start = new(110, -170);
    static readonly Vector2 Bend = new(-70, 10);
    static readonly Vector2 End = new(90, 170);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, 40, Color.Hex("#A5DC74"));
        DrawPath(painter, 180, Color.Hex("#3FA65A")); // the bushes on both sides
        DrawPath(painter, 130, Color.Hex("#FFE9BD"));
        painter.Draw(BallKind.All[0].Icon, Rect.Around(BallPosition(), new(84)));
        DrawHand(painter, new(250, -60));
    }

    /// <summary>Draws a line along the path, which continues beyond the ends of the picture.</summary>
    static void DrawPath(Painter painter, float width, Color color)
    {
        var beforeStart = Start + (Start - Bend);
        var afterEnd = End + (End - Bend);
        painter.Line([PointAt(beforeStart), PointAt(Bend), PointAt(afterEnd)]);

        LinePoint PointAt(Vector2 position) => new(new(position, 0), width, color);
    }

    Vector2 BallPosition()
    {
        if (LoopProgress < TurnProgress) return Vector2.Lerp(Start, Bend, LoopProgress / TurnProgress);
        return Vector2.Lerp(Bend, End, (LoopProgress - TurnProgress) / (1 - TurnProgress));
    }
}
