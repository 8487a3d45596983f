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

    /// <summary>Width and height of the white area at the top, in pixels.</summary>
    const int WhiteSide = 4;

    // Kinds of shapes. The glyphs of each font weight have a kind of their own, beginning with FirstGlyphKind.
    const int WhiteKind = 0;
    const int FirstGlyphKind = 1;
    const int DiscKind = 10;
    const int RingKind = 11;
    const int ShadowKind = 12;

    readonly Dictionary<ShapeKey, Region> regions = [];
    readonly Action beforeClearing;
    readonly Texture2D texture;

    // The atlas is filled in rows ("shelves") from the top. Each new shape goes to shelfEnd, the right end of the current shelf.
    int shelfTop;
    int shelfHeight;
    int shelfEnd;

    /// <param name="beforeClearing">Has to draw all quads that still need the shapes in the atlas.</param>
    public unsafe Atlas(Action beforeClearing)
    {
        this.beforeClearing = beforeClearing;
        // All shapes are white, so grey and alpha are enough.
        const PixelFormat format = PixelFormat.UncompressedGrayAlpha;
        texture = new Texture2D { Id = Rlgl.LoadTexture(null, Side, Side, format, 1), Width = Side, Height = Side, Mipmaps = 1, Format = format };
        Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
        var whiteKey = new ShapeKey(WhiteKind, 0, 0, 0);
        var whiteArea = Paint(whiteKey, WhiteSide, WhiteSide, origin: default, static (canvas, _) => canvas.Clear(SKColors.White));
        WhitePoint = whiteArea.Center;
    }

    public uint Texture => texture.Id;

    /// <summary>Texture coordinate of a white pixel, for areas of one colour.</summary>
    public Vector2 WhitePoint { get; }

    /// <summary>Identifies a shape in the atlas by its kind and up to three numbers.</summary>
    readonly record struct ShapeKey(int Kind, int A, int B, int C);

    /// <summary>A shape in the atlas.</summary>
    /// <param name="From">Texture coordinate of the top left corner.</param>
    /// <param name="To">Texture coordinate of the bottom right corner.</param>
    /// <param name="Pixels">Size in pixels.</param>
    /// <param name="Origin">Position of a glyph's origin, in pixels from the bottom left corner.</param>
    public readonly record struct Region(Vector2 From, Vector2 To, Vector2 Pixels, Vector2 Origin)
    {
        public Vector2 Center => (From + To) / 2;
    }

    /// <summary>Returns a glyph at the given font size, in pixels.</summary>
    public Region Glyph(Weight weight, ushort glyphId, int size, int outline)
    {
        var key = new ShapeKey(FirstGlyphKind + (int)weight, glyphId, size, outline);
        return regions.TryGetValue(key, out var known) ? known : PaintGlyph(key, weight, glyphId, size, outline);
    }

    Region PaintGlyph(ShapeKey key, Weight weight, ushort glyphId, int size, int outline)
    {
        using var font = new SKFont(Typeface.Of(weight).SkiaTypeface, size)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.None,
        };
        font.GetGlyphWidths([glyphId], out var boundsOfGlyphs, null);
        var bounds = boundsOfGlyphs[0];
        var margin = outline + 1;
        var left = (int)MathF.Floor(bounds.Left) - margin;
        var top = (int)MathF.Floor(bounds.Top) - margin;
        var width = (int)MathF.Ceiling(bounds.Right) + margin - left;
        var height = (int)MathF.Ceiling(bounds.Bottom) + margin - top;

        // The glyph's origin has the coordinates (0, 0), and y points down. So the bottom edge is this far below the origin.
        var originAboveBottom = top + height;
        var originFromLeft = -left;
        var origin = new Vector2(originFromLeft, originAboveBottom);
        return Paint(key, width, height, origin, (canvas, paint) =>
        {
            using var path = font.GetGlyphPath(glyphId);
            if (path == null) return; // A space has none.

            canvas.Translate(-left, -top);
            if (outline > 0)
            {
                paint.Style = SKPaintStyle.StrokeAndFill;
                paint.StrokeWidth = outline * 2;
                paint.StrokeJoin = SKStrokeJoin.Round;
            }
            canvas.DrawPath(path, paint);
        });
    }

    /// <summary>Returns a disc. Cut into quarters, it provides the four corners of a rounded rectangle.</summary>
    public Region Disc(int radius) => RoundShape(DiscKind, radius, edge: 0, static (canvas, paint, paintedRadius, _) =>
        canvas.DrawCircle(cx: paintedRadius, cy: paintedRadius, paintedRadius, paint));

    /// <summary>Returns a ring. Cut into quarters, it provides the four corners for the outline of a rounded rectangle.</summary>
    public Region Ring(int radius, int width) => RoundShape(RingKind, radius, width, static (canvas, paint, paintedRadius, paintedWidth) =>
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = paintedWidth;
        canvas.DrawCircle(cx: paintedRadius, cy: paintedRadius, paintedRadius - paintedWidth / 2f, paint);
    });

    /// <summary>Returns a disc with a blurred edge. The edge fades out between <c>radius - blur</c> and <c>radius + blur</c>.</summary>
    public Region Shadow(int radius, int blur)
    {
        return RoundShape(ShadowKind, radius + blur, blur, static (canvas, paint, outerRadius, paintedBlur) =>
        {
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, paintedBlur / 2f);
            canvas.DrawCircle(cx: outerRadius, cy: outerRadius, outerRadius - paintedBlur, paint);
        });
    }

    /// <param name="edge">Width of a ring's line or of a shadow's blur, in pixels.</param>
    /// <param name="draw">Draws the shape with its radius and its edge. Both are smaller if the shape is too large for the atlas.</param>
    Region RoundShape(int kind, int radius, int edge, Action<SKCanvas, SKPaint, int, int> draw)
    {
        if (radius > MaxRadius)
        {
            edge = (edge * MaxRadius + radius - 1) / radius; // rounded up
            radius = MaxRadius;
        }
        var key = new ShapeKey(kind, radius, edge, 0);
        return regions.TryGetValue(key, out var known) ? known : PaintRoundShape(key, radius, edge, draw);
    }

    // A lambda that uses the variables around it allocates memory whenever its method is called. This method is called only for new shapes.
    Region PaintRoundShape(ShapeKey key, int radius, int edge, Action<SKCanvas, SKPaint, int, int> draw) =>
        Paint(key, radius * 2, radius * 2, origin: default, (canvas, paint) => draw(canvas, paint, radius, edge));

    /// <summary>Clears the atlas if it is half full, so that it doesn't fill up in the middle of a game.</summary>
    public void Trim()
    {
        if (shelfTop + shelfHeight > Side / 2) Clear();
    }

    /// <summary>Empties the atlas. Shapes are painted again when they are next drawn.</summary>
    void Clear()
    {
        beforeClearing();
        regions.Clear();

        // The white pixels at the top stay, because WhitePoint is never painted again.
        shelfTop = WhiteSide + Gutter * 2;
        shelfHeight = 0;
        shelfEnd = 0;
    }

    /// <summary>Paints a shape into the next free place.</summary>
    Region Paint(ShapeKey key, int width, int height, Vector2 origin, Action<SKCanvas, SKPaint> draw)
    {
        // Only a huge letter can be larger than this. It is cropped.
        width = Math.Clamp(width, 1, Side / 2);
        height = Math.Clamp(height, 1, Side / 4);
        var fullWidth = width + Gutter * 2;
        var fullHeight = height + Gutter * 2;
        if (shelfEnd + fullWidth > Side) BeginShelf();
        if (shelfTop + fullHeight > Side) Clear();

        using var surface = SKSurface.Create(new SKImageInfo(fullWidth, fullHeight, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Translate(Gutter, Gutter);
        using (var paint = new SKPaint { Color = SKColors.White, IsAntialias = true }) draw(surface.Canvas, paint);
        CopyToTexture(surface, new Rectangle(shelfEnd, shelfTop, fullWidth, fullHeight));

        var size = new Vector2(width, height);
        var corner = new Vector2(shelfEnd + Gutter, shelfTop + Gutter);
        var region = new Region(corner / Side, (corner + size) / Side, size, origin);
        shelfEnd += fullWidth;
        shelfHeight = Math.Max(shelfHeight, fullHeight);
        regions[key] = region;
        return region;
    }

    void BeginShelf()
    {
        shelfTop += shelfHeight;
        shelfHeight = 0;
        shelfEnd = 0;
    }

    unsafe void CopyToTexture(SKSurface surface, Rectangle area)
    {
        using var pixels = surface.PeekPixels();
        var colors = MemoryMarshal.Cast<byte, uint>(pixels.GetPixelSpan());

        // In a white shape with premultiplied alpha, all four channels are equal. So any two of them can serve as grey and alpha, here the
        // two lowest bytes.
        var greyAndAlpha = ArrayPool<ushort>.Shared.Rent(colors.Length);
        for (var i = 0; i < colors.Length; i++) greyAndAlpha[i] = (ushort)colors[i];
        fixed (ushort* data = greyAndAlpha) Raylib.UpdateTextureRec(texture, area, data);
        ArrayPool<ushort>.Shared.Return(greyAndAlpha);
    }
}
