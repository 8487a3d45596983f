namespace Whale.Engine;

/// <summary>Art whose pixels change many times per second, such as a film.</summary>
public sealed class LiveArt(int width, int height) : Art(new Vector2(width, height))
{
    /// <summary>
    /// The current pixels, row by row from top to bottom, with red in the lowest byte. After changing pixels, set this property again to
    /// update the window.
    /// </summary>
    public ReadOnlyMemory<uint> CurrentPixels
    {
        get;
        set
        {
            if (value.Length < width * height)
                throw new ArgumentException($"A frame of {width} x {height} pixels can't be filled with only {value.Length}.");
            field = value;
            Version++;
        }
    } = new uint[width * height];

    internal int Version { get; private set; }

    internal override bool IsPixelExact => true;

    /// <summary>Returns the longer side of the frame, because the texture has the same pixels at any size in the window.</summary>
    internal override int TextureLengthFor(float shownLength, int existingLength) => Math.Max(width, height);

    internal override void Paint(Span<uint> pixels, int paintedWidth, int paintedHeight, bool isGrey)
    {
        // Only art for one eye has to be grey. Films are for both eyes, so isGrey has no effect here.
        // A texture has the size of the frame. But the art can also be painted on a canvas or saved as a PNG file, at any size.
        var frame = CurrentPixels.Span;
        for (var i = 0; i < pixels.Length; i++)
        {
            var x = i % paintedWidth;
            var y = i / paintedWidth;
            var column = x * width / paintedWidth;
            var row = y * height / paintedHeight;
            pixels[i] = frame[row * width + column];
        }
    }
}
