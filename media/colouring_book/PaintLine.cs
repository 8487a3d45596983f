using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>Paint that runs down from a thick stroke.</summary>
public readonly record struct PaintLine(float X, float Y, float Length, float Width, float EndWidth)
{
    /// <param name="seconds">How long it runs; 0 for one that is dry.</param>
    public void Show(Node stroke, Engine.Line paint, float seconds = 0)
    {
        var (x, y) = (X, Y);
        var drip = stroke.AddChild("PaintLine").Add(new Engine.Line { Width = Width, EndWidth = EndWidth, Colors = paint.Colors });
        drip.Points.AddRange([new(x, y), new(x, y - Length)]);
        if (seconds > 0) drip.Animate(0, Length, seconds, length => drip.Points[1] = new(x, y - length)).Ease(Ease.Out);
    }

    public void Paint(SKCanvas canvas, SKPaint paint)
    {
        var (top, bottom, half, end) = (-Y, -Y + Length, Width / 2, EndWidth / 2);
        canvas.DrawCircle(X, top, half, paint);
        canvas.DrawCircle(X, bottom, end, paint);
        using var sides = new SKPathBuilder();
        sides.AddPoly([new(X - half, top), new(X + half, top), new(X + end, bottom), new(X - end, bottom)], close: true);
        using var path = sides.Detach();
        canvas.DrawPath(path, paint);
    }
}
