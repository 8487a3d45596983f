namespace Whale.Jumps.TwoBalls;

/// <summary>The hand taps, and the balls hop up and wait until they fit through the gap.</summary>
sealed class FallExample : Example
{
    const float Gap = 105;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BFE9F5"));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var beam = Rect.Around(new(side * (Gap + 160), -105), new(320, 44));
            painter.Plate(beam, 20, Color.Hex("#A8703F"));
        }
        var hop = PressShare > 0 ? MathF.Sin(MathF.Min(1, (Moment - 0.45f) / 0.25f) * MathF.PI) : 0;
        var height = Moment < 0.72f ? 55 - Moment * 70 + 35 * MathF.Max(0, hop) : 5 - (Moment - 0.72f) * 1100;
        var way = Angles.Direction(10 + Moment * 110) * 75;
        var middle = new Vector2(0, height);
        painter.MoveTo(middle, 10 + Moment * 110);
        painter.Plate(Rect.Around(default, new(150, 22)), 11, Theme.Green);
        painter.MoveTo(default);
        foreach (var ball in (ReadOnlySpan<Vector2>)[middle + way, middle - way])
        {
            painter.Disc(ball, 92, Theme.Red);
            foreach (var x in (ReadOnlySpan<int>)[-16, 16])
            {
                painter.Disc(ball + new Vector2(x, 8), 28, Theme.White);
                painter.Disc(ball + new Vector2(x, 8), 14, Theme.Ink);
            }
        }
        DrawHand(painter, new(300, -20));
    }
}
