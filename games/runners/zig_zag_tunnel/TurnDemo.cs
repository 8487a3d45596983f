namespace Whale.Runners.ZigZagTunnel;

/// <summary>The ball rolls towards a bend. The hand taps there, and the ball turns.</summary>
sealed class TurnDemo : Demo
{
    static readonly Vector2 Start = new(110, -170), Bend = new(-70, 10), End = new(90, 170);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, 40, Color.Hex("#A5DC74"));
        DrawPath(180, Color.Hex("#3FA65A"));
        DrawPath(130, Color.Hex("#FFE9BD"));
        var bend = 0.5f;
        var ball = LoopProgress < bend ? Vector2.Lerp(Start, Bend, LoopProgress / bend) : Vector2.Lerp(Bend, End, (LoopProgress - bend) / (1 - bend));
        painter.Draw(BallKind.All[0].Icon, Rect.Around(ball, new(84)));
        DrawHand(painter, new(250, -60));

        void DrawPath(float width, Color color) => painter.Line(
            [new(new(Start + (Start - Bend), 0), width, color), new(new(Bend, 0), width, color), new(new(End + (End - Bend), 0), width, color)]);
    }
}
