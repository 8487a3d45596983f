using System.Runtime.CompilerServices;

namespace Whale.Engine;

/// <summary>Creates mipmaps. A graphics driver can do this too, but may freeze the game for some frames the first time.</summary>
static class Mipmaps
{
    /// <summary>Returns an upper limit for the number of pixels of a picture and its mipmaps.</summary>
    public static int PixelCount(int width, int height)
    {
        var pictureCount = width * height;
        // Usually, all mipmaps together have a third as many pixels as the picture. This is enough for half as many.
        var mipmapCount = pictureCount / 2;
        // If the picture is one pixel wide or tall, its mipmaps have almost as many pixels as the picture.
        var extraCount = width + height;
        return pictureCount + mipmapCount + extraCount;
    }

    /// <summary>Appends the picture's mipmaps to its pixels. Returns the number of levels, including the picture itself.</summary>
    public static int Add(Span<uint> pixels, int width, int height)
    {
        var levels = 1;
        while (width > 1 || height > 1)
        {
            var halfWidth = Math.Max(1, width / 2);
            var halfHeight = Math.Max(1, height / 2);
            var halfPixels = pixels[(width * height)..];
            Halve(pixels, width, height, halfPixels, halfWidth, halfHeight);

            pixels = halfPixels;
            width = halfWidth;
            height = halfHeight;
            levels++;
        }
        return levels;
    }

    // By default, .NET optimises a method only after many calls. The first pictures of a game would then take too long.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static void Halve(ReadOnlySpan<uint> from, int width, int height, Span<uint> to, int halfWidth, int halfHeight)
    {
        for (var y = 0; y < halfHeight; y++)
        {
            var rowAbove = y * 2;
            // A picture with a single row or column uses it twice.
            var rowBelow = Math.Min(rowAbove + 1, height - 1);
            var above = from.Slice(rowAbove * width, width);
            var below = from.Slice(rowBelow * width, width);
            for (var x = 0; x < halfWidth; x++)
            {
                var left = x * 2;
                var right = Math.Min(left + 1, width - 1);
                to[y * halfWidth + x] = Mean(above[left], above[right], below[left], below[right]);
            }
        }
    }

    /// <summary>Returns the mean of four colours. For speed, two colour channels are added at a time.</summary>
    static uint Mean(uint a, uint b, uint c, uint d)
    {
        const uint twoChannels = 0x00FF00FF;
        const uint half = 0x00020002; // Half of the divisor 4 in both channels, so that the result is rounded.
        var even = (a & twoChannels) + (b & twoChannels) + (c & twoChannels) + (d & twoChannels) + half;
        var odd = ((a >> 8) & twoChannels) + ((b >> 8) & twoChannels) + ((c >> 8) & twoChannels) + ((d >> 8) & twoChannels) + half;
        var evenMean = (even >> 2) & twoChannels;
        var oddMean = (odd >> 2) & twoChannels;
        return evenMean | (oddMean << 8);
    }
}
