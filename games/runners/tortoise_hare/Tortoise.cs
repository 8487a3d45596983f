using SkiaSharp;

namespace Whale.Runners.TortoiseHare;

static class Tortoise
{
    /// <summary>Looks to the right. Its shell is pale, since all of it has to be bright in one colour of the screen.</summary>
    public static readonly Art Picture = Art.Draw(110, 66, canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true, Color = new(0xFF9CCB6A) };
        canvas.DrawOval(96, 34, 13, 12, paint);
        canvas.DrawRoundRect(14, 46, 18, 19, 7, 7, paint);
        canvas.DrawRoundRect(62, 46, 18, 19, 7, 7, paint);
        canvas.DrawOval(5, 50, 5, 3, paint);
        paint.Color = new(0xFFFFF3D6);
        canvas.DrawArc(SKRect.Create(6, 2, 82, 98), 180, 180, useCenter: true, paint);
        (paint.Color, paint.IsStroke, paint.StrokeWidth) = (new(0xFF7A8A4A), true, 4);
        foreach (var x in (ReadOnlySpan<float>)[28, 47, 66]) canvas.DrawLine(47 + (x - 47) * 0.6f, 6, x, 50, paint);
        canvas.DrawArc(SKRect.Create(6, 26, 82, 40), 190, 160, useCenter: false, paint);
        (paint.Color, paint.IsStroke) = (new(0xFF22283A), false);
        canvas.DrawCircle(100, 31, 2.8f, paint);
    });
}
