namespace Whale.Engine;

/// <summary>Art that consists of a few large pixels.</summary>
sealed class PixelArt : Art
{
    readonly Color[] colors;

    public PixelArt(int width, int height, Func<int, int, Color> color, bool isSmooth) : base(new(width, height))
    {
        colors = [.. Enumerable.Range(0, width * height).Select(i => color(i % width, i / width))];
        IsSmooth = isSmooth;
    }

    internal override bool IsSmooth { get; }

    /// <summary>The texture has one pixel for each pixel of the art, at any size in the window.</summary>
    internal override int TextureLengthFor(float shownLength, int existingLength) => (int)MathF.Max(Size.X, Size.Y);

    internal override void Paint(Span<uint> pixels, int width, int height, bool isGrey)
    {
        // A texture has the same pixels as the art. But the art can also be painted on a Skia canvas, at any size.
        var columns = (int)Size.X;
        var rows = (int)Size.Y;
        for (var i = 0; i < pixels.Length; i++)
        {
            var x = i % width;
            var y = i / width;
            var column = x * columns / width;
            var row = y * rows / height;
            var color = colors[row * columns + column];
            pixels[i] = (isGrey ? color.Grey : color).Premultiplied.PackedRgba;
        }
    }
}
