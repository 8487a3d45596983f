using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// Converts millimetres to screen points. The size of a pixel comes from the display, or from a travel card that the user holds against the
/// screen.
/// </summary>
public sealed class Ruler(Settings settings)
{
    const float MillimetresPerInch = 25.4f;

    /// <summary>Width of a pixel in millimetres if nothing is known about the display: 96 pixels per inch.</summary>
    const float UsualPixelWidth = MillimetresPerInch / 96;

    /// <summary>Width of the narrowest supported display, a small tablet, in millimetres.</summary>
    const float MinDisplayWidth = 180;

    /// <summary>Width of the widest supported display, a large television, in millimetres.</summary>
    const float MaxDisplayWidth = 1900;

    /// <summary>Maximum ratio between the measured and the reported width of a pixel.</summary>
    const float Tolerance = 1.25f;

    string displayName = "";

    float displayWidthInPixels = 1920;

    /// <summary>Width of a pixel in millimetres as the display reports it, or 0 if that is unknown.</summary>
    float reportedPixelWidth;

    /// <summary>Whether the size of a pixel is known, because the family has measured it or the display reports it.</summary>
    public bool IsPixelSizeKnown => MeasuredPixelWidth > 0 || reportedPixelWidth > 0;

    /// <summary>Width of a pixel of the window in millimetres. Setting it stores the value for this display.</summary>
    public float PixelWidth
    {
        get
        {
            if (MeasuredPixelWidth > 0) return MeasuredPixelWidth;
            return reportedPixelWidth > 0 ? reportedPixelWidth : UsualPixelWidth;
        }
        set
        {
            settings.Set(MeasuredSetting, ClampPixelWidth(value));
            settings.Set(ReportedSetting, reportedPixelWidth);
        }
    }

    /// <summary>Pixels per screen point.</summary>
    internal float Scale { private get; set; } = 1;

    /// <summary>Width of one pixel in millimetres, as the family has measured it, or 0 if they haven't measured this display.</summary>
    float MeasuredPixelWidth
    {
        get
        {
            var pixelWidth = settings.GetFloat(MeasuredSetting);
            var reportsSameAsThen = settings.GetFloat(ReportedSetting) == reportedPixelWidth;
            if (reportsSameAsThen) return pixelWidth;
            // This may be another display with the same name. The measured width then counts only if it fits the reported one.
            return IsNearReported(pixelWidth) ? pixelWidth : 0;
        }
    }

    bool IsNearReported(float pixelWidth) =>
        pixelWidth >= reportedPixelWidth / Tolerance && pixelWidth <= reportedPixelWidth * Tolerance;

    string MeasuredSetting => $"Pixel of {displayName}";

    /// <summary>Setting that stores the reported pixel width, to distinguish displays with the same name.</summary>
    string ReportedSetting => $"Pixel told by {displayName}";

    /// <summary>Limits the width of one pixel, in millimetres, to the range that is possible for this display.</summary>
    public float ClampPixelWidth(float pixelWidth) =>
        Math.Clamp(pixelWidth, MinDisplayWidth / displayWidthInPixels, MaxDisplayWidth / displayWidthInPixels);

    /// <summary>Converts millimetres to screen points.</summary>
    public float FromMillimetres(float millimetres) => millimetres / PixelWidth / Scale;

    /// <summary>Converts millimetres to screen points. If the pixel size is unknown, the length may be too short, never too long.</summary>
    public float FromMillimetresOrLess(float millimetres)
    {
        var maxPixelWidth = IsPixelSizeKnown ? PixelWidth : MaxDisplayWidth / displayWidthInPixels;
        return millimetres / maxPixelWidth / Scale;
    }

    /// <param name="width">Width of the display in millimetres.</param>
    public void SetDisplay(string name, Vector2 pixels, float width)
    {
        displayName = $"{name} {pixels.X} x {pixels.Y}";
        displayWidthInPixels = pixels.X;
        // Instead of their real width, some displays report 1600 mm, or the width at 96 pixels per inch.
        var isUsualWidth = MathF.Abs(width - pixels.X * UsualPixelWidth) < 1;
        var isMadeUp = isUsualWidth || width is < MinDisplayWidth or > MaxDisplayWidth or 1600;
        reportedPixelWidth = isMadeUp ? 0 : width / pixels.X;
    }
}
