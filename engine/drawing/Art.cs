using System.Collections.Concurrent;
using System.Numerics;
using SkiaSharp;
using Svg.Skia;

namespace Whale.Engine;

/// <summary>
/// A picture that is sharp at any size: it is painted for the size at which it is shown. What is kept and drawn again
/// should be the same object, since each one is painted once.
/// </summary>
public sealed class Art
{
    static readonly ConcurrentDictionary<(string Set, string Name), Art> Known = new();

    readonly Action<SKCanvas> paint;

    Art(Vector2 size, Action<SKCanvas> paint)
    {
        Size = size;
        this.paint = paint;
    }

    /// <summary>In the units in which it is painted. Only the proportion shows.</summary>
    public Vector2 Size { get; }

    /// <summary>What is wrong with it, for the log; a broken picture shows a question mark.</summary>
    internal string? Fault { get; private init; }

    /// <summary>A flat colour picture by its name, such as "watermelon" or "spouting-whale".</summary>
    public static Art Icon(string name) => Find("icons", name);

    /// <summary>A white one-colour picture to tint, such as "rocket".</summary>
    public static Art Sign(string name) => Find("signs", name);

    /// <summary>A country's flag by the country's two letters, 4 wide and 3 high.</summary>
    public static Art Flag(string country) => Find("flags", country + "-4x3");

    /// <summary>Art drawn in code, from (0, 0) at the top left to the size.</summary>
    public static Art Draw(float width, float height, Action<SKCanvas> paint) => new(new(width, height), paint);

    internal void Paint(SKCanvas canvas) => paint(canvas);

    /// <summary>The picture as a PNG file, so many pixels wide.</summary>
    public byte[] ToPng(int width)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, (int)MathF.Ceiling(width * Size.Y / Size.X)));
        surface.Canvas.Scale(width / Size.X);
        Paint(surface.Canvas);
        using var image = surface.Snapshot();
        using var file = image.Encode(SKEncodedImageFormat.Png, quality: 100);
        return file.ToArray();
    }

    static Art Find(string set, string name) => Known.GetOrAdd((set, name), static key => Load(key.Set, key.Name));

    static Art Load(string set, string name)
    {
        if (IconSet.Named(set).Find(name) is not { } icon)
            return new(Vector2.One, PaintQuestionMark) { Fault = $"There is no picture \"{name}\" among the {set}." };
        var svg = new SKSvg();
        var picture = svg.FromSvg($"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" color="white"
                width="{icon.Width}" height="{icon.Height}" viewBox="0 0 {icon.Width} {icon.Height}">{icon.Body}</svg>
            """)!;
        return new(new(icon.Width, icon.Height), canvas =>
        {
            lock (svg) canvas.DrawPicture(picture);
        });
    }

    static void PaintQuestionMark(SKCanvas canvas)
    {
        using var paint = new SKPaint { Color = SKColors.Magenta, IsAntialias = true };
        using var font = new SKFont(Typeface.Of(Weight.Black).Font, 0.9f);
        canvas.DrawText("?", 0.5f, 0.83f, SKTextAlign.Center, font, paint);
    }
}
