using Raylib_cs;
using SkiaSharp;

namespace Whale.Engine;

public sealed unsafe class Screenshot
{
    const int BytesPerPixel = 4;

    readonly byte[] pixels;

    /// <summary>Reads the pixels of a frame that has been drawn, but isn't on the display yet.</summary>
    /// <param name="window">The window's size in pixels.</param>
    internal Screenshot(Vector2 window)
    {
        Width = (int)window.X;
        Height = (int)window.Y;
        var nativePixels = Rlgl.ReadScreenPixels(Width, Height);
        pixels = new Span<byte>(nativePixels, Width * Height * BytesPerPixel).ToArray();
        Raylib.MemFree(nativePixels);
    }

    internal Screenshot(int width, int height, byte[] pixels)
    {
        Width = width;
        Height = height;
        this.pixels = pixels;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>
    /// Rows of pixels from top to bottom. Each pixel has four bytes: red, green, blue and opacity. All pixels are opaque, except in a
    /// picture of a single object (<see cref="Window.TakePictureOf"/>).
    /// </summary>
    public ReadOnlySpan<byte> Pixels => pixels;

    /// <summary>Returns the colour of a pixel, counted from the top left.</summary>
    public Color this[int x, int y]
    {
        get
        {
            var pixel = pixels.AsSpan(IndexOf(x, y), BytesPerPixel);
            return new Color(pixel[0] / 255f, pixel[1] / 255f, pixel[2] / 255f);
        }
    }

    /// <summary>The whole screenshot as art, to show it in a scene.</summary>
    public Art Art => Crop(0, 0, Width, Height);

    /// <summary>Returns a part of the screenshot as art. Only the pixels of that part stay in memory.</summary>
    /// <param name="x">Left edge of the part.</param>
    /// <param name="y">Top edge of the part.</param>
    public Art Crop(int x, int y, int width, int height)
    {
        var rowLength = width * BytesPerPixel;
        var croppedPixels = new byte[height * rowLength];
        for (var row = 0; row < height; row++)
        {
            var source = pixels.AsSpan(IndexOf(x, y + row), rowLength);
            source.CopyTo(croppedPixels.AsSpan(row * rowLength));
        }

        return Art.Painted(width, height, canvas =>
        {
            var format = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
            using var image = SKImage.FromPixelCopy(format, croppedPixels);
            canvas.DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        });
    }

    /// <summary>Returns the index of a pixel's first byte.</summary>
    int IndexOf(int x, int y) => (y * Width + x) * BytesPerPixel;

    public void Save(string path)
    {
        fixed (byte* data = pixels)
        {
            var image = new Image { Data = data, Width = Width, Height = Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            if (!Raylib.ExportImage(image, path)) throw new IOException($"The picture {path} can't be written.");
        }
    }
}
