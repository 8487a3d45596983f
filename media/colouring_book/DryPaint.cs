using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>Marks that are painted into one picture, so that a page with thousands of them costs no more than an empty one.</summary>
public sealed class DryPaint
{
    /// <summary>Pixels for a unit of the page.</summary>
    const int Detail = 170;

    static readonly SKImageInfo Format =
        new((int)Shape.Size.X * Detail, (int)Shape.Size.Y * Detail, SKColorType.Rgba8888, SKAlphaType.Premul);

    readonly uint[] pixels = new uint[Format.Width * Format.Height];

    public LiveArt Art { get; } = new(Format.Width, Format.Height);

    public void Wipe()
    {
        pixels.AsSpan().Clear();
        Art.Frame = pixels;
    }

    public unsafe void Add(IEnumerable<Mark> marks, Shape shape)
    {
        fixed (uint* data = pixels)
        {
            using var surface = SKSurface.Create(Format, (nint)data);
            surface.Canvas.Scale(Detail);
            surface.Canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
            foreach (var mark in marks) mark.Paint(surface.Canvas, shape);
        }
        Art.Frame = pixels;
    }
}
