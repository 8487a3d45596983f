using System.Buffers;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>
/// A texture atlas for all small white shapes: glyphs, round corners and soft shadows. Because they share a texture, they can be drawn in
/// one batch. Each shape is painted once for each size.
/// </summary>
sealed class Atlas
{
    public const int Side = 2048;

    /// <summary>Width of the transparent border around each region, in pixels. It prevents bleeding between neighbouring regions.</summary>
    const int Gutter = 1;

    /// <summary>Largest radius of a round shape, in pixels. Larger shapes are painted at this size and stretched.</summary>
    const int MaxRadius = Side / 8;

    readonly Dictionary<Stamp, Region> regions = [];
    readonly Action flush;
    readonly Texture2D texture;
    int shelfTop;
    int shelfHeight;
    int shelfEnd;

    /// <param name="flush">Called before the atlas is cleared, to draw the quads that still need it.</param>
    public unsafe Atlas(Action flush)
    {
        this.flush = flush;
        // All shapes are white, so grey and alpha are enough.
        const PixelFormat format = PixelFormat.UncompressedGrayAlpha;
        texture = new Texture2D { Id = Rlgl.LoadTexture(null, Side, Side, format, 1), Width = Side, Height = Side, Mipmaps = 1, Format = format };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        White = Take(new Stamp(0, 0, 0, 0), 4, 4, default, static (canvas, _) => canvas.Clear(SKColors.White)).Center;
    }

    public uint Texture => texture.Id;

    /// <summary>Texture coordinate of a white pixel, for areas of one colour.</summary>
    public Vector2 White { get; }

    /// <summary>Identifies a shape in the atlas by its kind and up to three numbers.</summary>
    readonly record struct Stamp(int Kind, int A, int B, int C);

    /// <summary>Texture coordinates of a shape in the atlas, and the size of the shape in pixels.</summary>
    public readonly record struct Region(Vector2 From, Vector2 To, Vector2 Pixels, Vector2 Origin)
    {
        public Vector2 Center => (From + To) / 2;
    }

    /// <summary>Returns a glyph at the given font size, in pixels.</summary>
    public Region Glyph(Weight weight, ushort glyph, int size, int outline)
    {
        var stamp = new Stamp(1 + (int)weight, glyph, size, outline);
        return regions.TryGetValue(stamp, out var known) ? known : PaintGlyph(stamp, weight, glyph, size, outline);
    }

    Region PaintGlyph(Stamp stamp, Weight weight, ushort glyph, int size, int outline)
    {
        using var font = new SKFont(Typeface.Of(weight).Font, size) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };
        font.GetGlyphWidths([glyph], out var bounds, null);
        var margin = outline + 1;
        var (left, top) = ((int)MathF.Floor(bounds[0].Left) - margin, (int)MathF.Floor(bounds[0].Top) - margin);
        var (width, height) = ((int)MathF.Ceiling(bounds[0].Right) + margin - left, (int)MathF.Ceiling(bounds[0].Bottom) + margin - top);
        return Take(stamp, width, height, new Vector2(-left, height + top), (canvas, paint) =>
        {
            using var path = font.GetGlyphPath(glyph);
            if (path == null) return;
            canvas.Translate(-left, -top);
            if (outline > 0) (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.StrokeAndFill, outline * 2, SKStrokeJoin.Round);
            canvas.DrawPath(path, paint);
        });
    }

    /// <summary>Returns a disc. Cut into quarters, it provides the four corners of a rounded rectangle.</summary>
    public Region Disc(int radius) => Round(10, radius, 0, static (canvas, paint, radius, _) => canvas.DrawCircle(radius, radius, radius, paint));

    /// <summary>Returns a ring. Cut into quarters, it provides the four corners for the outline of a rounded rectangle.</summary>
    public Region Ring(int radius, int width) => Round(11, radius, width, static (canvas, paint, radius, width) =>
    {
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, width);
        canvas.DrawCircle(radius, radius, radius - width / 2f, paint);
    });

    /// <summary>Returns a disc with a blurred edge. The edge fades out between <c>radius - blur</c> and <c>radius + blur</c>.</summary>
    public Region Shadow(int radius, int blur) => Round(12, radius + blur, blur, static (canvas, paint, radius, blur) =>
    {
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2f);
        canvas.DrawCircle(radius, radius, radius - blur, paint);
    });

    /// <param name="edge">Width of a ring's line or of a shadow's blur, in pixels.</param>
    Region Round(int kind, int radius, int edge, Action<SKCanvas, SKPaint, int, int> paintIt)
    {
        if (radius > MaxRadius) (radius, edge) = (MaxRadius, (edge * MaxRadius + radius - 1) / radius);
        var stamp = new Stamp(kind, radius, edge, 0);
        return regions.TryGetValue(stamp, out var known) ? known : PaintRound(stamp, paintIt);
    }

    Region PaintRound(Stamp stamp, Action<SKCanvas, SKPaint, int, int> paintIt) =>
        Take(stamp, stamp.A * 2, stamp.A * 2, default, (canvas, paint) => paintIt(canvas, paint, stamp.A, stamp.B));

    /// <summary>Clears the atlas if it is half full, so that it doesn't fill up in the middle of a game.</summary>
    public void Trim()
    {
        if (shelfTop + shelfHeight > Side / 2) Clear();
    }

    /// <summary>Empties the atlas. Shapes are painted again when they are next drawn.</summary>
    void Clear()
    {
        flush();
        regions.Clear();
        (shelfTop, shelfHeight, shelfEnd) = (4 + Gutter * 2, 0, 0);
    }

    unsafe Region Take(Stamp stamp, int width, int height, Vector2 origin, Action<SKCanvas, SKPaint> paintIt)
    {
        (width, height) = (Math.Clamp(width, 1, Side / 2), Math.Clamp(height, 1, Side / 4));
        var (fullWidth, fullHeight) = (width + Gutter * 2, height + Gutter * 2);
        if (shelfEnd + fullWidth > Side) (shelfTop, shelfHeight, shelfEnd) = (shelfTop + shelfHeight, 0, 0);
        if (shelfTop + fullHeight > Side) Clear();

        using var surface = SKSurface.Create(new SKImageInfo(fullWidth, fullHeight, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Translate(Gutter, Gutter);
        using (var paint = new SKPaint { Color = SKColors.White, IsAntialias = true }) paintIt(surface.Canvas, paint);
        using var pixels = surface.PeekPixels();
        var halves = ArrayPool<ushort>.Shared.Rent(fullWidth * fullHeight);
        var painted = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());
        for (var i = 0; i < painted.Length; i++) halves[i] = (ushort)painted[i];
        fixed (ushort* data = halves) Raylib.UpdateTextureRec(texture, new Rectangle(shelfEnd, shelfTop, fullWidth, fullHeight), data);
        ArrayPool<ushort>.Shared.Return(halves);

        var from = new Vector2(shelfEnd + Gutter, shelfTop + Gutter);
        var region = new Region(from / Side, (from + new Vector2(width, height)) / Side, new Vector2(width, height), origin);
        shelfEnd += fullWidth;
        shelfHeight = Math.Max(shelfHeight, fullHeight);
        return regions[stamp] = region;
    }
}
