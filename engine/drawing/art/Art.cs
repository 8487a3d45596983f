using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using SkiaSharp;
using Svg.Skia;

namespace Whale.Engine;

/// <summary>
/// A picture that is sharp at any size: it is painted for the size at which it is shown. What is kept and drawn again
/// should be the same object, since each one is painted once.
/// </summary>
public abstract class Art
{
    static readonly ConcurrentDictionary<(string Set, string Name), Art> Known = new();

    private protected Art(Vector2 size) => Size = size;

    /// <summary>In the units in which it is painted. Only the proportion shows.</summary>
    public Vector2 Size { get; }

    /// <summary>Whether it is white all over, so that it can be tinted like letters.</summary>
    public bool IsSign { get; private protected init; }

    /// <summary>What is wrong with it, for the log; a broken picture shows a question mark.</summary>
    internal string? Fault { get; private protected init; }

    /// <summary>Whether its pixels are to lie on those of the window.</summary>
    internal virtual bool IsExact => false;

    /// <summary>Whether its pixels blend into each other where they don't.</summary>
    internal virtual bool IsSmooth => true;

    /// <summary>A flat colour picture by its name, such as "watermelon" or "spouting-whale".</summary>
    public static Art Icon(string name) => Find("icons", name);

    /// <summary>A white one-colour picture to tint, such as "rocket".</summary>
    public static Art Sign(string name) => Find("signs", name);

    /// <summary>A country's flag by the country's two letters, 4 wide and 3 high.</summary>
    public static Art Flag(string country) => Find("flags", country + "-4x3");

    /// <summary>The pictures and signs whose names contain a word, each under the code that gives it.</summary>
    public static IEnumerable<(string Code, Art Art)> Search(string word) =>
    [
        .. IconSet.Named("icons").NamesWith(word).Select(name => ($"Art.Icon(\"{name}\")", Icon(name))),
        .. IconSet.Named("signs").NamesWith(word).Select(name => ($"Art.Sign(\"{name}\")", Sign(name))),
    ];

    /// <summary>The surfaces of a flat colour picture in the order in which they are painted, for drawings that are made of them.</summary>
    public static SKPath[] ShapesOf(string icon) => IconSet.Named("icons").Find(icon)?.Shapes ?? [];

    /// <summary>Art drawn in code, from (0, 0) at the top left to the size.</summary>
    /// <param name="pixels">How long its texture is at any size, for what is zoomed and must not falter; it fits the size, if not said.</param>
    /// <param name="isSign">See <see cref="IsSign"/>.</param>
    public static Art Draw(float width, float height, Action<SKCanvas> paint, int? pixels = null, bool isSign = false) =>
        new DrawnArt(new(width, height), paint, pixels) { IsSign = isSign };

    /// <summary>
    /// Art written in the elements of SVG, such as <c>&lt;circle cx="50" cy="50" r="40" fill="#FFD23F"/&gt;</c>. They are read when it
    /// is first painted: a scene opens no later for all that it may show one day.
    /// </summary>
    /// <param name="isSign">See <see cref="IsSign"/>.</param>
    public static Art Svg(float width, float height, string elements, bool isSign = false)
    {
        var svg = new SKSvg();
        return Draw(width, height, canvas =>
        {
            lock (svg) canvas.DrawPicture(svg.Picture ?? Read());
        }, isSign: isSign);

        SKPicture Read() => svg.FromSvg($"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" color="white"
                width="{width}" height="{height}" viewBox="0 0 {width} {height}">{elements}</svg>
            """)!;
    }

    /// <summary>Art of so many pixels, counted from the top left, that keep their colours at any size.</summary>
    /// <param name="isSmooth">Whether they blend into each other where the picture is enlarged.</param>
    public static Art Pixels(int width, int height, Func<int, int, Color> color, bool isSmooth = false) =>
        new PixelArt(width, height, color, isSmooth);

    /// <summary>
    /// Art that gives each point a colour, from (0, 0) at the top left to the size. It is worked out for the very pixels that it
    /// covers, so that nothing is blurred or rounded; it is for pictures that keep their size.
    /// </summary>
    public static Art Formula(float width, float height, Func<float, float, Color> color) => new FormulaArt(new(width, height), color);

    /// <summary>How long its texture has to be where it is shown so many pixels long.</summary>
    /// <param name="known">How long the texture is that there is already, or 0.</param>
    internal abstract int LengthFor(float pixels, int known);

    /// <summary>Gives each pixel its mixed colour in bytes.</summary>
    /// <param name="isGrey">Only light and dark, for what one eye sees.</param>
    internal abstract void Paint(Span<uint> pixels, int width, int height, bool isGrey);

    /// <summary>Paints it into art drawn in code, with its upper left corner at a point.</summary>
    public void Paint(SKCanvas canvas, float x, float y, float width)
    {
        using var image = ToImage((int)MathF.Ceiling(width * canvas.TotalMatrix.ScaleX));
        canvas.DrawImage(image, SKRect.Create(x, y, width, width * Size.Y / Size.X), new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>Writes a line into art drawn in code, the middle of its baseline at a point.</summary>
    public static void Write(SKCanvas canvas, string text, float x, float y, float size, Weight weight, Color color)
    {
        using var font = new SKFont(Typeface.Of(weight).Font, size);
        using var paint = new SKPaint { ColorF = new(color.R, color.G, color.B, color.A), IsAntialias = true };
        canvas.DrawText(text, x, y, SKTextAlign.Center, font, paint);
    }

    /// <summary>The picture as a PNG file, so many pixels wide.</summary>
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
        return SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), MemoryMarshal.AsBytes(pixels.AsSpan()));
    }

    static Art Find(string set, string name) => Known.GetOrAdd((set, name), static key => Load(key.Set, key.Name));

    static Art Load(string set, string name)
    {
        if (IconSet.Named(set).Find(name) is not { } icon) return new DrawnArt(Vector2.One, PaintQuestionMark) { Fault = Missing(set, name) };
        return Svg(icon.Width, icon.Height, icon.Body, isSign: set == "signs");
    }

    static string Missing(string set, string name)
    {
        var similar = string.Join(", ", IconSet.Named(set).NamesWith(name).Take(8).Select(other => $"\"{other}\""));
        return $"There is no picture \"{name}\" among the {set}{(similar == "" ? "" : ", but " + similar)}.";
    }

    static void PaintQuestionMark(SKCanvas canvas) => Write(canvas, "?", 0.5f, 0.83f, 0.9f, Weight.Black, new Color(1, 0, 1));
}
