namespace Whale.Tests.Vision;

/// <summary>
/// A Gabor patch on a screenshot: vertical bars that fade out from the middle. Finds the patch, and calculates which grey each of its
/// pixels should have.
/// </summary>
sealed class GaborPatch
{
    readonly Screenshot screenshot;
    readonly int size;
    readonly int left;
    readonly int top;

    /// <summary>Finds a patch in the first row of patches.</summary>
    /// <param name="size">Width and height of the patch in pixels.</param>
    public GaborPatch(Screenshot screenshot, int size)
    {
        this.screenshot = screenshot;
        this.size = size;

        // The part of the screenshot with the first row of patches.
        var pixels =
            from y in Enumerable.Range(200, 200)
            from x in Enumerable.Range(300, 600)
            select (X: x, Y: y, Brightness: screenshot[x, y].R);

        // The brightest pixels are in the centres of the patches. Those near the first one belong to the same patch.
        var maxBrightness = pixels.Max(pixel => pixel.Brightness);
        var brightestPixels = pixels.Where(pixel => pixel.Brightness == maxBrightness).ToList();
        var firstX = brightestPixels[0].X;
        var centralPixels = brightestPixels.FindAll(pixel => Math.Abs(pixel.X - firstX) < size / 2);

        var centerX = (int)centralPixels.Average(pixel => pixel.X);
        var centerY = (int)centralPixels.Average(pixel => pixel.Y);
        left = centerX - size / 2;
        top = centerY - size / 2;
    }

    /// <summary>Returns the colour of a pixel, counted from the top left of the patch.</summary>
    public Color ColorAt(int x, int y) => screenshot[left + x, top + y];

    /// <summary>Returns the grey that a pixel should have, from 0 (black) to 1 (white).</summary>
    /// <param name="pixelsPerCycle">Width of a light and a dark bar together.</param>
    public double ExpectedGreyAt(int x, int y, double pixelsPerCycle)
    {
        var offsetX = x - size / 2.0;
        var offsetY = y - size / 2.0;
        var wave = Math.Cos(2 * Math.PI * offsetX / pixelsPerCycle);

        // A Gaussian function, which falls from 1 in the middle to almost 0 at the edge.
        var squaredDistance = offsetX * offsetX + offsetY * offsetY;
        var sigma = 0.3 * size / 2;
        var envelope = Math.Exp(-squaredDistance / (2 * sigma * sigma));

        // The envelope counts twice, because it is also the opacity of the patch on its grey background.
        const double maxContrast = 0.99;
        var contrast = maxContrast * wave * envelope * envelope;
        return 0.5 + contrast / 2;
    }
}
