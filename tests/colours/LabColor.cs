namespace Whale.Tests.Colours;

/// <summary>A colour in the CIELAB space, which describes colours as people see them.</summary>
/// <param name="Lightness">From 0 for black to 100 for white.</param>
/// <param name="A">Negative for green, positive for red.</param>
/// <param name="B">Negative for blue, positive for yellow.</param>
readonly record struct LabColor(double Lightness, double A, double B)
{
    /// <summary>Distance from grey.</summary>
    double Chroma => Math.Sqrt(A * A + B * B);

    /// <summary>The hue as an angle in degrees: about 0 for red, 90 for yellow, 180 for green and -90 for blue.</summary>
    double Hue => Math.Atan2(B, A) / Angles.ToRadians;

    /// <summary>Converts a colour from linear RGB, whose values are proportional to the amount of light.</summary>
    public static LabColor FromLinear(Vector3 rgb)
    {
        // Each weight is the part of the channel's light in the white of a display (sRGB, D65).
        var x = Perceived(0.4339 * rgb.X + 0.3762 * rgb.Y + 0.1899 * rgb.Z);
        var y = Perceived(0.2126 * rgb.X + 0.7152 * rgb.Y + 0.0722 * rgb.Z);
        var z = Perceived(0.0178 * rgb.X + 0.1095 * rgb.Y + 0.8727 * rgb.Z);
        return new(116 * y - 16, 500 * (x - y), 200 * (y - z));

        // In the dark, the curve is a straight line.
        static double Perceived(double light) => light > 216 / 24389d ? Math.Cbrt(light) : (24389 / 27d * light + 16) / 116;
    }

    /// <summary>
    /// Returns how different two colours look, by the formula CIEDE2000: about 1 if people only just see a difference, and 100 for black
    /// and white.
    /// </summary>
    public static double Difference(LabColor first, LabColor second)
    {
        // Greyish colours differ more between green and red than the values of A tell.
        var stretch = 1.5 - Vividness((first.Chroma + second.Chroma) / 2) / 2;
        first = first with { A = first.A * stretch };
        second = second with { A = second.A * stretch };

        var hueAngle = Math.IEEERemainder(second.Hue - first.Hue, 360);
        var lightnessDifference = second.Lightness - first.Lightness;
        var chromaDifference = second.Chroma - first.Chroma;
        var hueDifference = 2 * Math.Sqrt(first.Chroma * second.Chroma) * Sin(hueAngle / 2);

        // The mean of both colours.
        var lightness = (first.Lightness + second.Lightness) / 2;
        var chroma = (first.Chroma + second.Chroma) / 2;
        var hue = first.Hue + hueAngle / 2;

        // People see small differences worse in very dark, very light and vivid colours, and in some hues.
        var squaredOffset = Math.Pow(lightness - 50, 2);
        var hueFactor = 1 - 0.17 * Cos(hue - 30) + 0.24 * Cos(2 * hue) + 0.32 * Cos(3 * hue + 6) - 0.2 * Cos(4 * hue - 63);
        lightnessDifference /= 1 + 0.015 * squaredOffset / Math.Sqrt(20 + squaredOffset);
        chromaDifference /= 1 + 0.045 * chroma;
        hueDifference /= 1 + 0.015 * chroma * hueFactor;

        // In blue, a difference in hue partly makes up for one in chroma.
        var distanceFromBlue = Math.IEEERemainder(hue - 275, 360) / 25;
        var blueRotation = -2 * Vividness(chroma) * Sin(60 * Math.Exp(-distanceFromBlue * distanceFromBlue));
        return Math.Sqrt(
            lightnessDifference * lightnessDifference
            + chromaDifference * chromaDifference
            + hueDifference * hueDifference
            + blueRotation * chromaDifference * hueDifference);

        static double Sin(double degrees) => Math.Sin(degrees * Angles.ToRadians);
        static double Cos(double degrees) => Math.Cos(degrees * Angles.ToRadians);
    }

    /// <summary>Rises from 0 for grey to almost 1 for vivid colours.</summary>
    static double Vividness(double chroma)
    {
        var power = Math.Pow(chroma, 7);
        return Math.Sqrt(power / (power + Math.Pow(25, 7)));
    }
}
