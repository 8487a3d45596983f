using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>Vector art. Its texture fits the largest size at which the art was shown, unless the texture has a fixed size.</summary>
sealed class DrawnArt(Vector2 size, Action<SKCanvas> paint, int? fixedLength = null) : Art(size)
{
    /// <summary>Length of the smallest texture's longer side in pixels.</summary>
    const int MinLength = 32;

    /// <summary>
    /// A texture whose longer side has this many pixels is large enough for any size. Because lengths grow in steps, a texture can be
    /// longer than this.
    /// </summary>
    const int SufficientLength = 2048;

    /// <summary>Alpha above which a pixel counts as opaque, out of 255.</summary>
    const int OpaqueAlpha = 250;

    internal override int TextureLengthFor(float shownLength, int existingLength)
    {
        if (fixedLength is { } textureLength) return textureLength;
        // A texture that is only a little too small still looks sharp.
        var neededLength = MathF.Min(shownLength, SufficientLength) * 0.95f;
        var isLargeEnough = existingLength >= neededLength;
        if (isLargeEnough) return existingLength;

        // Grows in large steps, so that art that is slowly enlarged doesn't get a new texture in each frame.
        var length = MinLength;
        while (length < shownLength && length < SufficientLength) length = length * 3 / 2;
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
        if (isGrey) ConvertToGrey(MemoryMarshal.AsBytes(pixels));
    }

    /// <summary>Converts the pixels to greyscale and brightens them, so that the brightest opaque pixel becomes white.</summary>
    /// <param name="pixels">Four bytes for each pixel: red, green, blue and alpha.</param>
    static void ConvertToGrey(Span<byte> pixels)
    {
        // Brightness ranges from 0 to 255. This starts at 1, so that black art doesn't cause a division by zero.
        var maxBrightness = 1f;
        for (var i = 0; i < pixels.Length; i += 4)
        {
            var isOpaque = pixels[i + 3] > OpaqueAlpha;
            if (isOpaque) maxBrightness = MathF.Max(maxBrightness, BrightnessOf(pixels[i..]));
        }

        for (var i = 0; i < pixels.Length; i += 4)
        {
            var alpha = pixels[i + 3];
            var brightness = BrightnessOf(pixels[i..]) * 255 / maxBrightness;
            var grey = (byte)MathF.Min(alpha, brightness); // With premultiplied alpha, no channel exceeds the alpha.
            pixels[i] = grey;
            pixels[i + 1] = grey;
            pixels[i + 2] = grey;
        }

        // With the usual weights of red, green and blue, 0.3, 0.6 and 0.1, red and blue parts would become very dark.
        static float BrightnessOf(ReadOnlySpan<byte> pixel) => 0.4f * pixel[0] + 0.4f * pixel[1] + 0.2f * pixel[2];
    }
}
