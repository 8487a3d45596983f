using SkiaSharp;
using Whale.Media.ColouringBook;

namespace Whale.Tests.Media;

/// <summary>Paints a part of a picture in the colouring book, and compares it with the area in which a tap selects this part.</summary>
static class PartPainting
{
    /// <summary>Size of a pixel in page units.</summary>
    const float PixelSize = 0.1f;

    /// <summary>Returns how many pixels are painted outside the part, or missing inside it.</summary>
    public static int CountWrongPixels(Shape shape, ShapePart part)
    {
        using var picture = Paint(part);
        var wrongPixels = 0;
        for (var x = 0; x < picture.Width; x++)
        {
            for (var y = 0; y < picture.Height; y++)
            {
                var isInside = shape.PartAt(PointAt(x, y)) == part;
                // Pixels at the edge of the part are half transparent, and count as right.
                var alpha = picture.GetPixel(x, y).Alpha;
                var isWrong = isInside ? alpha == 0 : alpha == 255;
                if (isWrong) wrongPixels++;
            }
        }
        return wrongPixels;
    }

    static SKBitmap Paint(ShapePart part)
    {
        var picture = new SKBitmap((int)(Shape.Size.X / PixelSize), (int)(Shape.Size.Y / PixelSize));
        using var canvas = new SKCanvas(picture);
        canvas.Scale(1 / PixelSize);
        canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2); // The page's origin is its centre.
        part.Paint(canvas, [SKColors.Red]);
        return picture;
    }

    /// <summary>Returns the point on the page that a pixel shows.</summary>
    static Vector2 PointAt(int x, int y)
    {
        var pixelCenter = new Vector2(x + 0.5f, y + 0.5f);
        var canvasPoint = pixelCenter * PixelSize - Shape.Size / 2;
        return canvasPoint with { Y = -canvasPoint.Y }; // On a canvas, y points down.
    }
}
