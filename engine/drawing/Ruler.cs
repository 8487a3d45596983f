using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// Converts millimetres to screen points. The size of a pixel comes from the display, or from a travel card that the user holds against the
/// screen.
/// </summary>
public sealed class Ruler(Settings settings)
{
    const float Inch = 25.4f;

    /// <summary>Width of the narrowest supported display, a small tablet, in millimetres.</summary>
    const float Narrowest = 180;

    /// <summary>Width of the widest supported display, a large television, in millimetres.</summary>
    const float Widest = 1900;

    /// <summary>Maximum ratio between the measured and the reported width of a pixel.</summary>
    const float Tolerance = 1.25f;

    string display = "";

    /// <summary>Width of the display in pixels.</summary>
    float pixels = 1920;

    /// <summary>Width of a pixel in millimetres as the display reports it, or 0 if that is unknown.</summary>
    float reportedPixel;

    /// <summary>Whether the size of a pixel is known, and not just estimated.</summary>
    public bool IsCalibrated => Measured > 0 || reportedPixel > 0;

    /// <summary>Width of a pixel of the window in millimetres. Setting it stores the value for this display.</summary>
    public float PixelWidth
    {
        get => Measured > 0 ? Measured : reportedPixel > 0 ? reportedPixel : Inch / 96;
        set
        {
            settings.Set(Setting, ClampPixelWidth(value));
            settings.Set(ReportedSetting, reportedPixel);
        }
    }

    /// <summary>Pixels per screen point.</summary>
    internal float Scale { private get; set; } = 1;

    /// <summary>Width of one pixel in millimetres, as the family has measured it, or 0 if they haven't measured this display.</summary>
    float Measured => settings.GetFloat(Setting) is var pixel && (IsNearReported(pixel) || settings.GetFloat(ReportedSetting) == reportedPixel) ? pixel : 0;

    bool IsNearReported(float pixel) => pixel >= reportedPixel / Tolerance && pixel <= reportedPixel * Tolerance;

    string Setting => $"Pixel of {display}";

    /// <summary>Setting that stores the reported pixel width, to distinguish displays with the same name.</summary>
    string ReportedSetting => $"Pixel told by {display}";

    /// <summary>Limits the width of one pixel, in millimetres, to the range that is possible for this display.</summary>
    public float ClampPixelWidth(float pixel) => Math.Clamp(pixel, Narrowest / pixels, Widest / pixels);

    /// <summary>Converts millimetres to screen points.</summary>
    public float FromMillimetres(float millimetres) => millimetres / PixelWidth / Scale;

    /// <summary>Converts millimetres to screen points. If the pixel size is unknown, the length may be too short, never too long.</summary>
    public float FromMillimetresAtMost(float millimetres) => millimetres / (IsCalibrated ? PixelWidth : Widest / pixels) / Scale;

    /// <param name="width">Width of the display in millimetres.</param>
    public void SetDisplay(string name, Vector2 pixels, float width)
    {
        (display, this.pixels) = ($"{name} {pixels.X} x {pixels.Y}", pixels.X);
        // Instead of their real width, some displays report 1600 mm, or the width at 96 pixels per inch.
        var isMadeUp = MathF.Abs(width - pixels.X * Inch / 96) < 1 || width is < Narrowest or > Widest or 1600;
        reportedPixel = isMadeUp ? 0 : width / pixels.X;
    }
}
