using System.Numerics;

namespace Whale.Vision.WhaleClimb;

/// <summary>Faint bubbles all over the window. They look the same again twenty units further up.</summary>
sealed class Bubbles : Drawable
{
    const int Count = 26;
    const float Period = 20;

    /// <summary>Something to pick up, in a bubble.</summary>
    public static Art With(Art sign) => Art.Draw(100, 100, canvas =>
    {
        using var paint = new SkiaSharp.SKPaint { Color = new(0xFFD9B4D9), IsAntialias = true };
        canvas.DrawCircle(50, 50, 48, paint);
        paint.Color = new(0xFF5A2F5A);
        canvas.DrawCircle(50, 50, 40, paint);
        sign.Paint(canvas, 20, 20, 60);
    });

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        for (var i = 0; i < Count; i++)
        {
            var size = 0.25f + i * 0.45f % 0.5f;
            var x = window.Min.X + i * 0.618f % 1 * window.Size.X;
            var y = i * 0.367f % 1 * Period;
            for (y += MathF.Ceiling((window.Min.Y - size - y) / Period) * Period; y < window.Max.Y + size; y += Period)
                painter.Rim(Rect.Around(new Vector2(x, y), new(size)), size, 0.05f, Theme.White.WithAlpha(0.1f));
        }
    }
}
