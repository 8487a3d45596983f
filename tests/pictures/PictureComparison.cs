using SkiaSharp;

namespace Whale.Tests.Pictures;

/// <summary>Compares an old picture of a scene with a new one, and shows where they differ.</summary>
sealed class PictureComparison : IDisposable
{
    /// <summary>Largest difference that counts as a rounding error, out of 255. Rounding errors vary from run to run.</summary>
    const int MaxRoundingError = 2;

    const int BytesPerPixel = 4; // red, green, blue, alpha

    /// <summary>Distance between the pixels that differ and the red border around them.</summary>
    const int BorderDistance = 4;

    readonly SKBitmap oldPicture;
    readonly Screenshot newPicture;

    /// <summary>The smallest area that contains all pixels that differ, or null if the pictures look the same.</summary>
    readonly SKRectI? difference;

    public PictureComparison(string oldFile, Screenshot newPicture)
    {
        this.newPicture = newPicture;
        // Both pictures need the same pixel format.
        var format = new SKImageInfo(newPicture.Width, newPicture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        oldPicture = SKBitmap.Decode(oldFile, format);
        difference = FindDifference();
    }

    public bool IsDifferent => difference != null;

    public void Dispose() => oldPicture.Dispose();

    SKRectI? FindDifference()
    {
        var oldPixels = oldPicture.GetPixelSpan();
        var newPixels = newPicture.Pixels;
        if (oldPixels.SequenceEqual(newPixels)) return null;

        SKRectI? area = null;
        for (var i = 0; i < newPixels.Length; i++)
        {
            if (Math.Abs(oldPixels[i] - newPixels[i]) <= MaxRoundingError) continue;
            var pixel = i / BytesPerPixel;
            var pixelArea = SKRectI.Create(pixel % newPicture.Width, pixel / newPicture.Width, width: 1, height: 1);
            area = area is { } previousArea ? SKRectI.Union(previousArea, pixelArea) : pixelArea;
        }
        return area;
    }

    /// <summary>Saves the old picture on the left and the new one on the right, both with a border around the difference.</summary>
    public void Save(string file)
    {
        var width = newPicture.Width;
        var bothPictures = Art.Painted(width * 2, newPicture.Height, canvas =>
        {
            canvas.DrawBitmap(oldPicture, x: 0, y: 0, new SKSamplingOptions());
            DrawBorder(canvas);
            canvas.Translate(width, 0);
            newPicture.Art.Paint(canvas, x: 0, y: 0, width);
            DrawBorder(canvas);
        });
        File.WriteAllBytes(file, bothPictures.ToPng(width * 2));
    }

    void DrawBorder(SKCanvas canvas)
    {
        using var border = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 2, Color = SKColors.Red };
        canvas.DrawRect(SKRectI.Inflate(difference!.Value, BorderDistance, BorderDistance), border);
    }
}
