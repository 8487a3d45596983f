using System.Collections.Concurrent;
using SkiaSharp;

namespace Whale.Frame;

/// <summary>Draws one frame of an animated story. (0, 0) is the upper left corner.</summary>
sealed class Stage(SKCanvas canvas)
{
    public const int Width = 960;
    public const int Height = 540;

    /// <summary>Width in pixels with which emojis are stored. They are scaled to their size in the picture.</summary>
    const int EmojiWidth = 320;

    const float TextSize = 38;

    /// <summary>Height of the white box behind the text.</summary>
    const float TextBoxHeight = 66;

    /// <summary>Emojis that have already been drawn, by name. Several threads draw frames at the same time.</summary>
    static readonly ConcurrentDictionary<string, SKImage> Emojis = new();

    /// <summary>
    /// Returns a value that rises smoothly from 0 to 1. The rise begins at <paramref name="start"/> and takes <paramref name="seconds"/>.
    /// </summary>
    public static float Ease(float time, float start, float seconds)
    {
        var fraction = Math.Clamp((time - start) / seconds, 0, 1);
        return fraction * fraction * (3 - 2 * fraction);
    }

    /// <summary>Returns a value that swings between -1 and 1.</summary>
    /// <param name="period">Seconds from one peak to the next.</param>
    public static float Wave(float time, float period) => MathF.Sin(time * MathF.Tau / period);

    /// <summary>Draws the sky row by row, which is ten times as fast as a gradient.</summary>
    public void Sky(uint topColor, uint bottomColor)
    {
        using var paint = new SKPaint();
        for (var y = 0; y < Height; y++)
        {
            paint.Color = Mix(new(topColor), new(bottomColor), (float)y / Height);
            canvas.DrawRect(0, y, Width, 1, paint);
        }
    }

    /// <summary>Fills the picture below a wavy line, for hills or for water.</summary>
    /// <param name="top">Average distance from the upper edge to the line.</param>
    /// <param name="shift">Moves the waves to the left.</param>
    public void WavyArea(uint color, float top, float shift = 0)
    {
        using var line = new SKPathBuilder();
        line.MoveTo(0, Height);
        for (var x = 0; x <= Width; x += 16)
        {
            var longWave = 14 * MathF.Sin((x + shift) / 130);
            var shortWave = 6 * MathF.Sin((x + shift) / 57);
            line.LineTo(x, top + longWave + shortWave);
        }
        line.LineTo(Width, Height);
        using var paint = PaintOf(color);
        canvas.DrawPath(line.Detach(), paint);
    }

    public void Disc(uint color, float x, float y, float radius)
    {
        using var paint = PaintOf(color);
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Draws an emoji with its centre at (x, y).</summary>
    public void Put(string emoji, float x, float y, float size, float angle = 0, bool isMirrored = false)
    {
        var image = Emojis.GetOrAdd(emoji, static name => SKImage.FromEncodedData(Art.Emoji(name).ToPng(EmojiWidth)));
        var area = SKRect.Create(-size / 2, -size / 2, size, size);
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest);

        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(angle);
        if (isMirrored) canvas.Scale(-1, 1);
        canvas.DrawImage(image, area, sampling);
        canvas.Restore();
    }

    /// <summary>Draws a line of text at the bottom of the picture.</summary>
    public void Write(string text)
    {
        using var paint = PaintOf(0xE6FFFFFF);
        // Chinese characters are as wide as they are tall.
        var textWidth = TextSize * text.Length;
        const float widthOfBothEnds = TextBoxHeight; // Each end is half a disc, so together they are as wide as the box is tall.
        var boxWidth = textWidth + widthOfBothEnds;
        var box = SKRect.Create((Width - boxWidth) / 2, Height - TextBoxHeight - 16, boxWidth, TextBoxHeight);
        canvas.DrawRoundRect(box, TextBoxHeight / 2, TextBoxHeight / 2, paint);
        Art.DrawText(canvas, text, Width / 2, Height - 36, TextSize, Weight.Black, Theme.Ink);
    }

    /// <summary>
    /// Turns the page that has been drawn so far by this fraction. Draw the next page afterwards: it appears only to the right of the old
    /// page's edge.
    /// </summary>
    public void TurnPage(float fraction)
    {
        var edge = Width * (1 - fraction);
        // Almost transparent strips overlap, so that the shadow gets darker towards the edge.
        using var shadow = PaintOf(0x0C000000);
        for (var width = 3; width < 30; width += 3) canvas.DrawRect(edge - width, 0, width, Height, shadow);
        canvas.ClipRect(SKRect.Create(edge, 0, Width, Height));
    }

    static SKColor Mix(SKColor a, SKColor b, float fraction)
    {
        var red = MixChannel(a.Red, b.Red, fraction);
        var green = MixChannel(a.Green, b.Green, fraction);
        var blue = MixChannel(a.Blue, b.Blue, fraction);
        return new(red, green, blue);
    }

    static byte MixChannel(byte a, byte b, float fraction) => (byte)(a + (b - a) * fraction);

    static SKPaint PaintOf(uint color) => new() { Color = new(color), IsAntialias = true };
}
