using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using SkiaSharp;
using Svg.Skia;

namespace Whale.Engine;

/// <summary>
/// A picture that is sharp at any size, because its texture is painted for the size at which it is shown. Create each picture once and
/// reuse the object, because every new object has to be painted.
/// </summary>
public abstract class Art
{
    static readonly ConcurrentDictionary<(string Set, string Name), Art> LoadedArt = new();

    private protected Art(Vector2 size) => Size = size;

    /// <summary>Size in the art's own units, before the art is scaled for display.</summary>
    public Vector2 Size { get; }

    /// <summary>Whether the art is a white icon, which can be tinted like text.</summary>
    public bool IsIcon { get; private protected init; }

    /// <summary>Error message for the log if the art is missing, otherwise null.</summary>
    internal string? Fault { get; private protected init; }

    /// <summary>Whether the art's pixels must lie exactly on the pixels of the window.</summary>
    internal virtual bool IsPixelExact => false;

    /// <summary>Whether pixels are interpolated when the texture is scaled or rotated. If not, they keep sharp edges.</summary>
    internal virtual bool IsSmooth => true;

    /// <summary>Returns a colour emoji by its name, such as "watermelon" or "spouting-whale".</summary>
    public static Art Emoji(string name) => Find("emoji", name);

    /// <summary>Returns a white icon by its name, such as "rocket". It can be tinted.</summary>
    public static Art Icon(string name) => Find("game-icons", name);

    /// <summary>Returns the flag for a two-letter country code, such as "fr". Flags are 4 units wide and 3 units tall.</summary>
    public static Art Flag(string country) => Find("flags", country + "-4x3");

    /// <summary>Finds emojis and icons whose names contain a word. Each comes with the C# code that returns it.</summary>
    public static IEnumerable<(string Code, Art Art)> Search(string word) =>
    [
        .. PictureSet.Named("emoji").NamesWith(word).Select(name => ($"Art.Emoji(\"{name}\")", Emoji(name))),
        .. PictureSet.Named("game-icons").NamesWith(word).Select(name => ($"Art.Icon(\"{name}\")", Icon(name))),
    ];

    /// <summary>Returns the paths of a colour emoji in the order in which they are painted, for art that reuses them.</summary>
    public static SKPath[] EmojiShapes(string name) => PictureSet.Named("emoji").Find(name)?.Shapes ?? [];

    /// <summary>Creates art that is drawn in code, on a canvas from (0, 0) at the top left to the given size.</summary>
    /// <param name="pixels">
    /// Length of the texture's longer side in pixels. Set it for art that grows or shrinks, which would otherwise get a new texture for
    /// each size.
    /// </param>
    /// <param name="isIcon">See <see cref="IsIcon"/>.</param>
    public static Art Painted(float width, float height, Action<SKCanvas> paint, int? pixels = null, bool isIcon = false) =>
        new DrawnArt(new(width, height), paint, pixels) { IsIcon = isIcon };

    /// <summary>
    /// Creates art from SVG elements, such as <c>&lt;circle cx="50" cy="50" r="40" fill="#FFD23F"/&gt;</c>. They are only parsed when the
    /// art is first painted, so that scenes open faster.
    /// </summary>
    /// <param name="isIcon">See <see cref="IsIcon"/>.</param>
    public static Art Svg(float width, float height, string elements, bool isIcon = false)
    {
        var svg = new SKSvg();
        return Painted(width, height, Paint, isIcon: isIcon);

        void Paint(SKCanvas canvas)
        {
            // Several threads may paint the art at the same time.
            lock (svg)
            {
                if (svg.Picture == null) Parse();
                canvas.DrawPicture(svg.Picture!);
            }
        }

        // Sets svg.Picture. Icons have no colour of their own, so they get the white that is set here.
        void Parse() => svg.FromSvg($"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" color="white"
                width="{width}" height="{height}" viewBox="0 0 {width} {height}">{elements}</svg>
            """);
    }

    /// <summary>Creates pixel art from a function that returns the colour of each pixel. Pixels are counted from the top left.</summary>
    /// <param name="isSmooth">Whether pixels are interpolated when the art is enlarged. If not, they keep sharp edges.</param>
    public static Art Pixels(int width, int height, Func<int, int, Color> color, bool isSmooth = false) =>
        new PixelArt(width, height, color, isSmooth);

    /// <summary>
    /// Creates art from a function that returns the colour of a point. Points range from (0, 0) at the top left to the given size. The
    /// function is called once for each pixel that the art covers in the window, so nothing is blurred. Use this for art that is always
    /// shown at the same size.
    /// </summary>
    public static Art Formula(float width, float height, Func<float, float, Color> color) => new FormulaArt(new(width, height), color);

    /// <summary>Chooses the size of the art's texture. Returns the length of the texture's longer side in pixels.</summary>
    /// <param name="shownLength">Length of the art's longer side in the window, in pixels.</param>
    /// <param name="existingLength">
    /// Length of the existing texture, which is reused if it is large enough. 0 if there is no texture yet.
    /// </param>
    internal abstract int TextureLengthFor(float shownLength, int existingLength);

    /// <summary>Fills the pixels with the art's colours, with premultiplied alpha.</summary>
    /// <param name="isGrey">Whether to paint in greyscale, for art that only one eye sees.</param>
    internal abstract void Paint(Span<uint> pixels, int width, int height, bool isGrey);

    /// <summary>Draws the art on a Skia canvas, with its top left corner at (x, y).</summary>
    public void Paint(SKCanvas canvas, float x, float y, float width)
    {
        var widthInPixels = (int)MathF.Ceiling(width * canvas.TotalMatrix.ScaleX);
        using var image = ToImage(widthInPixels);
        var height = width * Size.Y / Size.X;
        canvas.DrawImage(image, SKRect.Create(x, y, width, height), new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>Draws a line of text on a Skia canvas. The middle of the text's baseline is at (x, y).</summary>
    public static void DrawText(SKCanvas canvas, string text, float x, float y, float size, Weight weight, Color color)
    {
        using var font = new SKFont(Typeface.Of(weight).SkiaTypeface, size);
        using var paint = new SKPaint { ColorF = new(color.R, color.G, color.B, color.A), IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Center, font, paint);
    }

    /// <summary>Returns the picture as a PNG file of this width.</summary>
    public byte[] ToPng(int width)
    {
        using var image = ToImage(width);
        using var file = image.Encode(SKEncodedImageFormat.Png, quality: 100);
        return file.ToArray();
    }

    internal SKImage ToImage(int width)
    {
        var height = (int)MathF.Ceiling(width * Size.Y / Size.X);
        var pixels = new uint[width * height];
        Paint(pixels, width, height, isGrey: false);
        var format = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        return SKImage.FromPixelCopy(format, MemoryMarshal.AsBytes(pixels.AsSpan()));
    }

    static Art Find(string set, string name) => LoadedArt.GetOrAdd((set, name), static key => Load(key.Set, key.Name));

    static Art Load(string set, string name)
    {
        if (PictureSet.Named(set).Find(name) is { } picture)
            return Svg(picture.Width, picture.Height, picture.Body, isIcon: set == "game-icons");
        return new DrawnArt(Vector2.One, PaintQuestionMark) { Fault = DescribeMissing(set, name) };
    }

    static string DescribeMissing(string set, string name)
    {
        var similarNames = PictureSet.Named(set).NamesWith(name).Take(8).Select(other => $"\"{other}\"").ToArray();
        var advice = similarNames.Length == 0
            ? "./play --art WORD finds pictures by name."
            : $"Similar names are {string.Join(", ", similarNames)}.";
        return $"There is no picture named \"{name}\" in the set \"{set}\". {advice}";
    }

    static void PaintQuestionMark(SKCanvas canvas) =>
        DrawText(canvas, "?", x: 0.5f, y: 0.83f, size: 0.9f, Weight.Black, new Color(1, 0, 1));
}
