using System.Runtime.InteropServices;

namespace Whale.Engine;

/// <summary>Removes the background of an object that was drawn twice, in front of black and in front of white.</summary>
sealed class Cutout(Screenshot onBlack, Screenshot onWhite)
{
    /// <summary>Creates a picture of the object, cropped to its size. Returns null if no part of the object is visible.</summary>
    public Screenshot? CreatePicture()
    {
        var visiblePixels = new List<Vector2>();
        for (var y = 0; y < onBlack.Height; y++)
        {
            for (var x = 0; x < onBlack.Width; x++)
            {
                if (OpacityAt(x, y) > 0) visiblePixels.Add(new(x, y));
            }
        }
        if (visiblePixels.Count == 0) return null;

        var topLeft = visiblePixels.Aggregate(Vector2.Min);
        var bottomRight = visiblePixels.Aggregate(Vector2.Max);
        var left = (int)topLeft.X;
        var top = (int)topLeft.Y;
        var width = (int)bottomRight.X - left + 1;
        var height = (int)bottomRight.Y - top + 1;
        var pixels = new uint[width * height];
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++) pixels[y * width + x] = ColorAt(left + x, top + y).PackedRgba;
        }
        return new Screenshot(width, height, MemoryMarshal.AsBytes(pixels.AsSpan()).ToArray());
    }

    /// <summary>Returns how much of the background the object hides, from 0 to 1.</summary>
    float OpacityAt(int x, int y)
    {
        var dark = onBlack[x, y];
        var bright = onWhite[x, y];
        // An object for one eye hides the background in only one of the channels.
        var visibleBackground = MathF.Min(bright.R - dark.R, MathF.Min(bright.G - dark.G, bright.B - dark.B));
        return 1 - visibleBackground;
    }

    Color ColorAt(int x, int y)
    {
        var opacity = OpacityAt(x, y);
        if (opacity == 0) return Color.Clear;
        // In front of black, a half-transparent colour is half as bright.
        var darkened = onBlack[x, y];
        return new(darkened.R / opacity, darkened.G / opacity, darkened.B / opacity, opacity);
    }
}
