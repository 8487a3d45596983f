using System.IO.Compression;
using SkiaSharp;

namespace Whale.Media.ColouringBook;

/// <summary>
/// Paints marks into a single picture, so that a page with thousands of marks is as fast as an empty one. It remembers earlier states of
/// the picture, so that a few marks can be undone without painting all others again.
/// </summary>
public sealed class DryPaint
{
    /// <summary>Pixels for a unit of the page.</summary>
    const int Detail = 170;

    /// <summary>Number of marks from one remembered picture to the next.</summary>
    const int Step = 16;

    /// <summary>
    /// Maximum number of remembered pictures. Without it, a page with thousands of marks would need hundreds of megabytes.
    /// </summary>
    const int MostRemembered = 16;

    static readonly (int Width, int Height) Pixels = ((int)Shape.Size.X * Detail, (int)Shape.Size.Y * Detail);

    /// <summary>Format of a horizontal stripe of the page, which is one unit tall.</summary>
    static readonly SKImageInfo Stripe = new(Pixels.Width, Detail, SKColorType.Rgba8888, SKAlphaType.Premul);

    readonly uint[] pixels = new uint[Pixels.Width * Pixels.Height];

    /// <summary>
    /// The remembered pictures, each with the number of its marks and its compressed stripes. Of older pictures, fewer are left.
    /// </summary>
    readonly List<(int Count, byte[][] Stripes)> earlier = [];

    int count;

    public LiveArt Art { get; } = new(Pixels.Width, Pixels.Height);

    /// <summary>Returns to the latest remembered picture that has at most this many marks.</summary>
    /// <returns>The number of marks in that picture.</returns>
    public int GoBack(int most)
    {
        earlier.RemoveAll(picture => picture.Count > most);
        (count, var stripes) = earlier.LastOrDefault();
        if (count > 0) Parallel.For(0, stripes.Length, stripe => Unpack(stripes[stripe], stripe));
        else pixels.AsSpan().Clear();
        Art.Frame = pixels;
        return count;
    }

    /// <summary>Paints marks on top of the others.</summary>
    public void Add(IReadOnlyList<Mark> marks, Shape shape)
    {
        foreach (var next in marks.Chunk(Math.Max(Step, marks.Count / MostRemembered)))
        {
            count += next.Length;
            var isRemembered = count - earlier.LastOrDefault().Count >= Step;
            Paint(next, shape, isRemembered);
        }
        Art.Frame = pixels;
    }

    /// <summary>Paints all stripes in parallel.</summary>
    unsafe void Paint(Mark[] marks, Shape shape, bool isRemembered)
    {
        var packed = isRemembered ? new byte[(int)Shape.Size.Y][] : null;
        fixed (uint* data = pixels)
        {
            var start = (nint)data;
            Parallel.For(0, (int)Shape.Size.Y, stripe =>
            {
                using (var surface = SKSurface.Create(Stripe, start + stripe * Stripe.BytesSize))
                {
                    surface.Canvas.Scale(Detail);
                    surface.Canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2 - stripe);
                    foreach (var mark in marks) mark.Paint(surface.Canvas, shape);
                }
                packed?[stripe] = Pack(stripe);
            });
        }
        if (packed == null) return;
        earlier.Add((count, packed));
        if (earlier.Count <= MostRemembered) return;
        for (var i = earlier.Count - 2; i > 0; i -= 2) earlier.RemoveAt(i);
    }

    byte[] Pack(int stripe)
    {
        using var packed = new MemoryStream();
        using (var packer = new DeflateStream(packed, CompressionLevel.Fastest)) packer.Write(BytesOf(stripe));
        return packed.ToArray();
    }

    void Unpack(byte[] packed, int stripe)
    {
        using var unpacker = new DeflateStream(new MemoryStream(packed), CompressionMode.Decompress);
        unpacker.ReadExactly(BytesOf(stripe));
    }

    Span<byte> BytesOf(int stripe) => System.Runtime.InteropServices.MemoryMarshal.AsBytes(pixels.AsSpan(stripe * Pixels.Width * Detail, Pixels.Width * Detail));
}
