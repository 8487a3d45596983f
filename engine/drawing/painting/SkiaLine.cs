using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>Draws a line on a Skia canvas, with the same shape as a <see cref="Line"/> on the screen.</summary>
sealed class SkiaLine
{
    /// <summary>
    /// Default texture of a line: a white disc, whose soft rim antialiases the edges of the line. It has a radius of 1 unit, and is painted
    /// with as many pixels as the line needs.
    /// </summary>
    static readonly Art Disc = Art.Painted(width: 2, height: 2, canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawCircle(cx: 1, cy: 1, radius: 1, paint);
    });

    readonly Art texture;

    /// <summary>Length of one repetition of the texture.</summary>
    readonly float textureLength;

    // The corners of the triangles of which the line consists.
    readonly List<SKPoint> positions = [];
    readonly List<SKPoint> texturePoints = [];
    readonly List<SKColor> colors = [];

    public SkiaLine(List<LinePoint> line, bool isRound, Art? texture)
    {
        var geometry = new StrokeGeometry();
        // On a Skia canvas, y points down. This normal still makes the upper edge of a line that runs to the right its left one.
        var normal = -Vector3.UnitZ;
        var sections = geometry.Outline(CollectionsMarshal.AsSpan(line), normal, isRound);
        var isPlain = texture == null || geometry.IsDot;
        this.texture = isPlain ? Disc : texture!;
        textureLength = line[0].Width * this.texture.Size.X / this.texture.Size.Y;
        if (isPlain)
        {
            for (var i = 1; i < sections.Count; i++) AddPlainPiece(sections[i - 1], sections[i]);
            return;
        }

        // Without round ends, the line is a row of separate pictures, such as dots. The last one must not be cut off.
        foreach (var (start, end, textureStart, textureEnd) in geometry.Pieces(textureLength, onlyWholeRepetitions: !isRound))
        {
            const int top = 0;
            const int bottom = 1;
            AddPiece(
                start, end,
                startLeft: new(textureStart, top), startRight: new(textureStart, bottom),
                endRight: new(textureEnd, bottom), endLeft: new(textureEnd, top));
        }
    }

    public void Paint(SKCanvas canvas)
    {
        var pixelLength = textureLength * canvas.TotalMatrix.ScaleX;
        const int noTextureYet = 0; // Each line makes a new image.
        var longerSide = texture.TextureLengthFor(pixelLength, existingLength: noTextureYet);
        // If the texture is taller than wide, the image gets more pixels than necessary, which does no harm.
        using var image = texture.ToImage(width: longerSide);
        var sampling = new SKSamplingOptions(texture.IsSmooth ? SKFilterMode.Linear : SKFilterMode.Nearest);
        using var shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sampling);
        using var paint = new SKPaint { Shader = shader };

        // Skia measures textures in pixels.
        var pixelPoints = SKMatrix.CreateScale(image.Width, image.Height).MapPoints([.. texturePoints]);
        canvas.DrawVertices(SKVertexMode.Triangles, [.. positions], pixelPoints, [.. colors], SKBlendMode.Modulate, null, paint);
    }

    /// <summary>Adds a piece of a line without a texture. It shows a part of the <see cref="Disc"/>, stretched along the line.</summary>
    void AddPlainPiece(in CrossSection start, in CrossSection end)
    {
        AddPiece(
            start, end,
            ToTexturePoint(start.LeftOnDisc), ToTexturePoint(start.RightOnDisc),
            ToTexturePoint(end.RightOnDisc), ToTexturePoint(end.LeftOnDisc));

        static Vector2 ToTexturePoint(Vector2 pointOnDisc) => (pointOnDisc + Vector2.One) / 2;
    }

    /// <summary>Adds a piece of the line as two triangles, with the given texture coordinates at its corners.</summary>
    void AddPiece(in CrossSection start, in CrossSection end, Vector2 startLeft, Vector2 startRight, Vector2 endRight, Vector2 endLeft)
    {
        AddCorner(start.Left, startLeft, start.Color);
        AddCorner(start.Right, startRight, start.Color);
        AddCorner(end.Right, endRight, end.Color);

        AddCorner(start.Left, startLeft, start.Color);
        AddCorner(end.Right, endRight, end.Color);
        AddCorner(end.Left, endLeft, end.Color);
    }

    void AddCorner(Vector3 position, Vector2 texturePoint, Color color)
    {
        positions.Add(new(position.X, position.Y));
        texturePoints.Add(new(texturePoint.X, texturePoint.Y));
        colors.Add((SKColor)new SKColorF(color.R, color.G, color.B, color.A));
    }
}
