using System.Buffers;
using System.Runtime.InteropServices;
using Raylib_cs;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>
/// One texture for all that is white and small: letters, round corners, soft shadows. Each is painted once, at the size
/// at which it is needed, so that a whole interface is drawn without changing the texture.
/// </summary>
sealed class Atlas
{
    public const int Side = 2048;

    /// <summary>Clear pixels around each region, so that nothing shows its neighbours.</summary>
    const int Gutter = 1;

    /// <summary>What is larger and round is painted at this size and stretched.</summary>
    const int LargestRadius = Side / 8;

    readonly Dictionary<Stamp, Region> regions = [];
    readonly Action drawWhatWaits;
    readonly Texture2D texture;
    int shelfTop;
    int shelfHeight;
    int shelfEnd;

    /// <param name="drawWhatWaits">Sends to the window what was drawn with the texture so far, before that changes.</param>
    public unsafe Atlas(Action drawWhatWaits)
    {
        this.drawWhatWaits = drawWhatWaits;
        // What is white and mixed by its opacity has the same number in all four channels: two bytes do for a pixel.
        const PixelFormat format = PixelFormat.UncompressedGrayAlpha;
        texture = new Texture2D { Id = Rlgl.LoadTexture(null, Side, Side, format, 1), Width = Side, Height = Side, Mipmaps = 1, Format = format };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        White = Take(new Stamp(0, 0, 0, 0), 4, 4, default, static (canvas, _) => canvas.Clear(SKColors.White)).Center;
    }

    public uint Texture => texture.Id;

    /// <summary>The place of a white point, for what is filled evenly.</summary>
    public Vector2 White { get; }

    /// <summary>What is painted: a kind and up to three numbers.</summary>
    readonly record struct Stamp(int Kind, int A, int B, int C);

    /// <summary>Where a stamp lies, from 0 to 1, top left first, and how large it is in pixels.</summary>
    public readonly record struct Region(Vector2 From, Vector2 To, Vector2 Pixels, Vector2 Origin)
    {
        public Vector2 Center => (From + To) / 2;
    }

    /// <summary>A letter for a size in pixels. Its origin is the pen's place, seen from the bottom left of the region.</summary>
    public Region Letter(Weight weight, ushort glyph, int size, int outline)
    {
        var stamp = new Stamp(1 + (int)weight, glyph, size, outline);
        return regions.TryGetValue(stamp, out var known) ? known : PaintLetter(stamp, weight, glyph, size, outline);
    }

    Region PaintLetter(Stamp stamp, Weight weight, ushort glyph, int size, int outline)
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

    /// <summary>A disc whose quarters are the corners of a rounded plate.</summary>
    public Region Disc(int radius) => Round(10, radius, 0, static (canvas, paint, radius, _) => canvas.DrawCircle(radius, radius, radius, paint));

    /// <summary>A ring, the corners of a rim.</summary>
    public Region Ring(int radius, int width) => Round(11, radius, width, static (canvas, paint, radius, width) =>
    {
        (paint.Style, paint.StrokeWidth) = (SKPaintStyle.Stroke, width);
        canvas.DrawCircle(radius, radius, radius - width / 2f, paint);
    });

    /// <summary>A disc with a soft edge, half of it outside the radius.</summary>
    public Region Shadow(int radius, int blur) => Round(12, radius + blur, blur, static (canvas, paint, radius, blur) =>
    {
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2f);
        canvas.DrawCircle(radius, radius, radius - blur, paint);
    });

    /// <param name="edge">How wide the ring or the blur is.</param>
    Region Round(int kind, int radius, int edge, Action<SKCanvas, SKPaint, int, int> paintIt)
    {
        if (radius > LargestRadius) (radius, edge) = (LargestRadius, (edge * LargestRadius + radius - 1) / radius);
        var stamp = new Stamp(kind, radius, edge, 0);
        return regions.TryGetValue(stamp, out var known) ? known : PaintRound(stamp, paintIt);
    }

    Region PaintRound(Stamp stamp, Action<SKCanvas, SKPaint, int, int> paintIt) =>
        Take(stamp, stamp.A * 2, stamp.A * 2, default, (canvas, paint) => paintIt(canvas, paint, stamp.A, stamp.B));

    /// <summary>Starts anew if it is half full, so that it doesn't get full in the middle of a game.</summary>
    public void Trim()
    {
        if (shelfTop + shelfHeight > Side / 2) Clear();
    }

    /// <summary>Forgets everything; what is still needed is painted again.</summary>
    void Clear()
    {
        drawWhatWaits();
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
