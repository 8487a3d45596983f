using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>Vector art. Its texture fits the largest size at which the art was shown, unless the texture has a fixed size.</summary>
sealed class DrawnArt(Vector2 size, Action<SKCanvas> paint, int? ownLength = null) : Art(size)
{
    const int Shortest = 32;
    const int Longest = 2048;

    internal override int LengthFor(float pixels, int known)
    {
        if (ownLength is { } own) return own;
        if (known >= MathF.Min(pixels, Longest) * 0.95f) return known;
        var length = Shortest;
        while (length < pixels && length < Longest) length = length * 3 / 2;
        return length;
    }

    internal override unsafe void Paint(Span<uint> pixels, int width, int height, bool isGrey)
    {
        fixed (uint* data = pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)data);
            surface.Canvas.Clear();
            surface.Canvas.Scale(width / Size.X, height / Size.Y);
            paint(surface.Canvas);
        }
        if (isGrey) TurnGrey(MemoryMarshal.AsBytes(pixels));
    }

    /// <summary>Converts the pixels to greyscale and brightens them, so that the brightest opaque pixel becomes white.</summary>
    static void TurnGrey(Span<byte> pixels)
    {
        var brightest = 1f;
        for (var i = 0; i < pixels.Length; i += 4)
            if (pixels[i + 3] > 250) brightest = MathF.Max(brightest, Light(pixels[i..]));
        for (var i = 0; i < pixels.Length; i += 4)
            pixels[i] = pixels[i + 1] = pixels[i + 2] = (byte)MathF.Min(pixels[i + 3], Light(pixels[i..]) * 255 / brightest);

        static float Light(ReadOnlySpan<byte> pixel) => 0.4f * pixel[0] + 0.4f * pixel[1] + 0.2f * pixel[2];
    }
}
