using System.Collections.Concurrent;
using SkiaSharp;

namespace Whale.Frame;

/// <summary>Draws one frame of an animated story. (0, 0) is the upper left corner.</summary>
sealed class Stage(SKCanvas canvas)
{
    public const int Width = 960, Height = 540;

    const int FigureWidth = 320;
    const float TextSize = 38, TextHeight = 66;

    static readonly ConcurrentDictionary<string, SKImage> Figures = new();

    /// <summary>
    /// Returns a value that rises smoothly from 0 to 1. The rise begins at <paramref name="start"/> and takes <paramref name="seconds"/>.
    /// </summary>
    public static float Ease(float time, float start, float seconds)
    {
        var fraction = Math.Clamp((time - start) / seconds, 0, 1);
        return fraction * fraction * (3 - 2 * fraction);
    }

    public static float Wave(float time, float period) => MathF.Sin(time * MathF.Tau / period);

    /// <summary>Draws the sky row by row, which is ten times as fast as a gradient.</summary>
    public void Sky(uint high, uint low)
    {
        using var paint = new SKPaint();
        for (var y = 0; y < Height; y++)
        {
            paint.Color = Mix(new(high), new(low), (float)y / Height);
            canvas.DrawRect(0, y, Width, 1, paint);
        }
    }

    /// <summary>Draws ground or water with a wavy surface. Change <paramref name="shift"/> to move the waves.</summary>
    public void Ground(uint color, float top, float shift = 0)
    {
        using var line = new SKPathBuilder();
        line.MoveTo(0, Height);
        for (var x = 0; x <= Width; x += 16) line.LineTo(x, top + 14 * MathF.Sin((x + shift) / 130) + 6 * MathF.Sin((x + shift) / 57));
        line.LineTo(Width, Height);
        using var paint = Plain(color);
        canvas.DrawPath(line.Detach(), paint);
    }

    public void Disc(uint color, float x, float y, float radius)
    {
        using var paint = Plain(color);
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Draws an emoji with its centre at (x, y).</summary>
    public void Put(string emoji, float x, float y, float size, float angle = 0, bool isMirrored = false)
    {
        var figure = Figures.GetOrAdd(emoji, static name => SKImage.FromEncodedData(Art.Emoji(name).ToPng(FigureWidth)));
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(angle);
        if (isMirrored) canvas.Scale(-1, 1);
        canvas.DrawImage(figure, SKRect.Create(-size / 2, -size / 2, size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest));
        canvas.Restore();
    }

    /// <summary>Draws a line of text at the bottom of the picture.</summary>
    public void Write(string text)
    {
        using var paint = Plain(0xE6FFFFFF);
        var width = TextSize * text.Length + TextHeight;
        canvas.DrawRoundRect(SKRect.Create((Width - width) / 2, Height - TextHeight - 16, width, TextHeight), TextHeight / 2, TextHeight / 2, paint);
        Art.DrawText(canvas, text, Width / 2, Height - 36, TextSize, Weight.Black, Theme.Ink);
    }

    /// <summary>Turns the page by this fraction. Everything drawn afterwards appears only on the visible part of the next page.</summary>
    public void Turn(float fraction)
    {
        var edge = Width * (1 - fraction);
        using var shadow = Plain(0x0C000000);
        for (var width = 3; width < 30; width += 3) canvas.DrawRect(edge - width, 0, width, Height, shadow);
        canvas.ClipRect(SKRect.Create(edge, 0, Width, Height));
    }

    static SKColor Mix(SKColor a, SKColor b, float fraction) => new(Part(a.Red, b.Red, fraction), Part(a.Green, b.Green, fraction), Part(a.Blue, b.Blue, fraction));

    static byte Part(byte a, byte b, float fraction) => (byte)(a + (b - a) * fraction);

    static SKPaint Plain(uint color) => new() { Color = new(color), IsAntialias = true };
}
