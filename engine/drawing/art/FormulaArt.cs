namespace Whale.Engine;

/// <summary>Art that a function colours pixel by pixel, at the resolution of the window.</summary>
sealed class FormulaArt(Vector2 size, Func<float, float, Color> color) : Art(size)
{
    const int MaxLength = 4096;

    internal override bool IsPixelExact => true;

    internal override int TextureLengthFor(float shownLength, int existingLength) =>
        Math.Clamp((int)MathF.Round(shownLength), 1, MaxLength);

    internal override void Paint(Span<uint> pixels, int width, int height, bool isGrey)
    {
        for (var i = 0; i < width * height; i++)
        {
            // The formula gets the centre of each pixel.
            var x = (i % width + 0.5f) * Size.X / width;
            var y = (i / width + 0.5f) * Size.Y / height;
            var pixelColor = color(x, y);
            pixels[i] = (isGrey ? pixelColor.Grey : pixelColor).Premultiplied.PackedRgba;
        }
    }
}
