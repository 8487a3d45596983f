using System.Runtime.InteropServices;
using SkiaSharp;

namespace Whale.Engine;

/// <summary>Draws a line on a Skia canvas, with the same shape as a <see cref="Line"/> on the screen.</summary>
sealed class SkiaLine
{
    /// <summary>Default texture of a line: a white disc, whose soft rim antialiases the edges of the line.</summary>
    static readonly Art Disc = Art.Draw(2, 2, canvas =>
    {
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawCircle(1, 1, 1, paint);
    });

    readonly Art picture;
    readonly float length;
    readonly List<SKPoint> positions = [], points = [];
    readonly List<SKColor> colors = [];

    public SkiaLine(List<LinePoint> line, bool isRound, Art? texture)
    {
        var pen = new StrokeGeometry();
        var band = pen.Outline(CollectionsMarshal.AsSpan(line), -Vector3.UnitZ, isRound);
        if (pen.IsDot) texture = null;
        picture = texture ?? Disc;
        length = line[0].Width * picture.Size.X / picture.Size.Y;
        if (texture == null)
        {
            for (var i = 1; i < band.Count; i++)
                Add(band[i - 1], band[i], OnDisc(band[i - 1].LeftOnDisc), OnDisc(band[i - 1].RightOnDisc), OnDisc(band[i].RightOnDisc), OnDisc(band[i].LeftOnDisc));
        }
        else
        {
            foreach (var (near, far, from, to) in pen.Pieces(length, isWhole: !isRound))
                Add(near, far, new(from, 0), new(from, 1), new(to, 1), new(to, 0));
        }

        static Vector2 OnDisc(Vector2 shade) => (shade + Vector2.One) / 2;
    }

    public void Paint(SKCanvas canvas)
    {
        using var image = picture.ToImage(picture.LengthFor(length * canvas.TotalMatrix.ScaleX, 0));
        var toPixels = SKMatrix.CreateScale(image.Width, image.Height);
        using var shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(picture.IsSmooth ? SKFilterMode.Linear : SKFilterMode.Nearest));
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawVertices(SKVertexMode.Triangles, [.. positions], toPixels.MapPoints([.. points]), [.. colors], SKBlendMode.Modulate, null, paint);
    }

    /// <summary>Adds a piece of the line as two triangles, with the given texture coordinates at its corners.</summary>
    void Add(in CrossSection near, in CrossSection far, Vector2 nearLeft, Vector2 nearRight, Vector2 farRight, Vector2 farLeft)
    {
        Add(near.Left, nearLeft, near.Color);
        Add(near.Right, nearRight, near.Color);
        Add(far.Right, farRight, far.Color);
        Add(near.Left, nearLeft, near.Color);
        Add(far.Right, farRight, far.Color);
        Add(far.Left, farLeft, far.Color);
    }

    void Add(Vector3 position, Vector2 point, Color color)
    {
        positions.Add(new(position.X, position.Y));
        points.Add(new(point.X, point.Y));
        colors.Add((SKColor)new SKColorF(color.R, color.G, color.B, color.A));
    }
}
