namespace Whale.Engine;

/// <summary>Art that a function colours pixel by pixel, at the resolution of the window.</summary>
sealed class FormulaArt(Vector2 size, Func<float, float, Color> color) : Art(size)
{
    const int Longest = 4096;

    internal override bool IsExact => true;

    internal override int LengthFor(float pixels, int known) => Math.Clamp((int)MathF.Round(pixels), 1, Longest);

    internal override void Paint(Span<uint> pixels, int width, int height, bool isGrey)
    {
        for (var i = 0; i < width * height; i++)
        {
            var here = color((i % width + 0.5f) * Size.X / width, (i / width + 0.5f) * Size.Y / height);
            pixels[i] = (isGrey ? here.Grey : here).Premultiplied.PackedRgba;
        }
    }
}
