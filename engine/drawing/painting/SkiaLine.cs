using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>Draws a line on a Skia canvas, with the same shape as a <see cref="Line"/> on the screen.</summary>
sealed class SkiaLine
{
    /// <summary>Default texture of a line: a white disc, whose soft rim antialiases the edges of the line.</summary>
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
        // With this normal, a line that runs to the right has its left edge at the top, although y points down on a Skia canvas. So below,
        // the left edge gets the top of the texture.
        var sections = geometry.Outline(CollectionsMarshal.AsSpan(line), -Vector3.UnitZ, isRound);
        var isPlain = texture == null || geometry.IsDot;
        this.texture = isPlain ? Disc : texture!;
        textureLength = line[0].Width * this.texture.Size.X / this.texture.Size.Y;
        if (isPlain)
        {
            for (var i = 1; i < sections.Count; i++) AddPlainPiece(sections[i - 1], sections[i]);
            return;
        }

        // Without round ends, the line is a row of separate pictures, such as dots. The last one must not be cut off.
        foreach (var (near, far, textureStart, textureEnd) in geometry.Pieces(textureLength, onlyWholeRepetitions: !isRound))
            AddPiece(near, far, new(textureStart, 0), new(textureStart, 1), new(textureEnd, 1), new(textureEnd, 0));
    }

    public void Paint(SKCanvas canvas)
    {
        var pixelLength = textureLength * canvas.TotalMatrix.ScaleX;
        // This is the length of the longer side. So the image of a tall texture has more pixels than necessary, which does no harm.
        var imageWidth = texture.TextureLengthFor(pixelLength, existingLength: 0);
        using var image = texture.ToImage(imageWidth);
        var sampling = new SKSamplingOptions(texture.IsSmooth ? SKFilterMode.Linear : SKFilterMode.Nearest);
        using var shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, sampling);
        using var paint = new SKPaint { Shader = shader };

        // Skia measures textures in pixels.
        var pixelPoints = SKMatrix.CreateScale(image.Width, image.Height).MapPoints([.. texturePoints]);
        canvas.DrawVertices(SKVertexMode.Triangles, [.. positions], pixelPoints, [.. colors], SKBlendMode.Modulate, null, paint);
    }

    /// <summary>Adds a piece of a line without a texture. It shows a part of the <see cref="Disc"/>, stretched along the line.</summary>
    void AddPlainPiece(in CrossSection near, in CrossSection far)
    {
        AddPiece(
            near, far,
            ToTexturePoint(near.LeftOnDisc), ToTexturePoint(near.RightOnDisc),
            ToTexturePoint(far.RightOnDisc), ToTexturePoint(far.LeftOnDisc));

        static Vector2 ToTexturePoint(Vector2 pointOnDisc) => (pointOnDisc + Vector2.One) / 2;
    }

    /// <summary>Adds a piece of the line as two triangles, with the given texture coordinates at its corners.</summary>
    void AddPiece(in CrossSection near, in CrossSection far, Vector2 nearLeft, Vector2 nearRight, Vector2 farRight, Vector2 farLeft)
    {
        AddCorner(near.Left, nearLeft, near.Color);
        AddCorner(near.Right, nearRight, near.Color);
        AddCorner(far.Right, farRight, far.Color);

        AddCorner(near.Left, nearLeft, near.Color);
        AddCorner(far.Right, farRight, far.Color);
        AddCorner(far.Left, farLeft, far.Color);
    }

    void AddCorner(Vector3 position, Vector2 texturePoint, Color color)
    {
        positions.Add(new(position.X, position.Y));
        texturePoints.Add(new(texturePoint.X, texturePoint.Y));
        colors.Add((SKColor)new SKColorF(color.R, color.G, color.B, color.A));
    }
}
