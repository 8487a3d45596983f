using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>How large things on the screen are in truth: as the display says, or as a bank card that was laid on it has shown.</summary>
public sealed class Ruler(Settings settings)
{
    const float Inch = 25.4f;

    /// <summary>The displays that families have, from a small tablet to a large television, in millimetres from side to side.</summary>
    const float Narrowest = 180, Widest = 1900;

    /// <summary>How far a display that says something else than the measured one may be from what was measured, and yet be the same.</summary>
    const float Tolerance = 1.25f;

    string display = "";

    /// <summary>From side to side of the display.</summary>
    float pixels = 1920;

    /// <summary>What the display says, or 0.</summary>
    float reportedPixel;

    /// <summary>Whether it is more than a guess.</summary>
    public bool IsCalibrated => Measured > 0 || reportedPixel > 0;

    /// <summary>The length of a pixel of the window in millimetres. What is set holds for this display from then on.</summary>
    public float Pixel
    {
        get => Measured > 0 ? Measured : reportedPixel > 0 ? reportedPixel : Inch / 96;
        set
        {
            settings.Set(Setting, Plausible(value));
            settings.Set(ReportedSetting, reportedPixel);
        }
    }

    /// <summary>Pixels for a point of the screen.</summary>
    internal float Scale { private get; set; } = 1;

    /// <summary>What was measured on this display, or 0. Another one at the same plug has the same name, but says another size.</summary>
    float Measured => settings.GetFloat(Setting) is var pixel && (IsNearReported(pixel) || settings.GetFloat(ReportedSetting) == reportedPixel) ? pixel : 0;

    bool IsNearReported(float pixel) => pixel >= reportedPixel / Tolerance && pixel <= reportedPixel * Tolerance;

    string Setting => $"Pixel of {display}";

    string ReportedSetting => $"Pixel told by {display}";

    /// <summary>The nearest length that a pixel of this display can have, whatever it says itself.</summary>
    public float Plausible(float pixel) => Math.Clamp(pixel, Narrowest / pixels, Widest / pixels);

    /// <summary>The points of the screen that are so many millimetres long.</summary>
    public float Points(float millimetres) => millimetres / Pixel / Scale;

    /// <summary>
    /// The points that are no longer than so many millimetres even on the largest display, if nobody knows how large this one is. For
    /// what would do harm if it were larger.
    /// </summary>
    public float PointsWithin(float millimetres) => millimetres / (IsCalibrated ? Pixel : Widest / pixels) / Scale;

    /// <summary>Takes what a display says of itself.</summary>
    /// <param name="width">In millimetres.</param>
    public void Read(string name, Vector2 pixels, float width)
    {
        (display, this.pixels) = ($"{name} {pixels.X} x {pixels.Y}", pixels.X);
        // Where a display is silent, the desktop says this. Others say 160 and 90, or 1600 and 900, which is only their shape.
        var isMadeUp = MathF.Abs(width - pixels.X * Inch / 96) < 1 || width is < Narrowest or > Widest or 1600;
        reportedPixel = isMadeUp ? 0 : width / pixels.X;
    }
}
