using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>Vector art. Its texture fits the largest size at which the art was shown, unless the texture has a fixed size.</summary>
sealed class DrawnArt(Vector2 size, Action<SKCanvas> paint, int? fixedLength = null) : Art(size)
{
    // Length of the texture's longer side in pixels.
    const int MinLength = 32;
    const int MaxLength = 2048;

    internal override int LengthFor(float shownLength, int existingLength)
    {
        if (fixedLength is { } textureLength) return textureLength;
        // A texture that is only a little too small still looks sharp.
        var isLargeEnough = existingLength >= MathF.Min(shownLength, MaxLength) * 0.95f;
        if (isLargeEnough) return existingLength;

        // Grows in large steps, so that art that is slowly enlarged doesn't get a new texture in each frame.
        var length = MinLength;
        while (length < shownLength && length < MaxLength) length = length * 3 / 2;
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
        var maxBrightness = 1f;
        for (var i = 0; i < pixels.Length; i += 4)
        {
            var isOpaque = pixels[i + 3] > 250;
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

        static float BrightnessOf(ReadOnlySpan<byte> pixel) => 0.4f * pixel[0] + 0.4f * pixel[1] + 0.2f * pixel[2];
    }
}
