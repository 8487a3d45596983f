using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>Marks that are painted into one picture, so that a page with thousands of them costs no more than an empty one.</summary>
public sealed class DryPaint
{
    /// <summary>Pixels for a unit of the page.</summary>
    const int Detail = 170;

    static readonly (int Width, int Height) Pixels = ((int)Shape.Size.X * Detail, (int)Shape.Size.Y * Detail);

    /// <summary>A stripe of the page, one unit high.</summary>
    static readonly SKImageInfo Stripe = new(Pixels.Width, Detail, SKColorType.Rgba8888, SKAlphaType.Premul);

    readonly uint[] pixels = new uint[Pixels.Width * Pixels.Height];

    public LiveArt Art { get; } = new(Pixels.Width, Pixels.Height);

    public void Wipe()
    {
        pixels.AsSpan().Clear();
        Art.Frame = pixels;
    }

    /// <summary>Paints marks over the others, in all stripes at once.</summary>
    public unsafe void Add(IReadOnlyList<Mark> marks, Shape shape)
    {
        fixed (uint* data = pixels)
        {
            var start = (nint)data;
            Parallel.For(0, (int)Shape.Size.Y, stripe =>
            {
                using var surface = SKSurface.Create(Stripe, start + stripe * Stripe.BytesSize);
                surface.Canvas.Scale(Detail);
                surface.Canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2 - stripe);
                foreach (var mark in marks) mark.Paint(surface.Canvas, shape);
            });
        }
        Art.Frame = pixels;
    }
}
