namespace Whale.Tests.Vision;

/// <summary>
/// Prepares the display for exercises that show pictures in exact millimetres. These exercises ask a parent to measure an unknown display
/// with a travel card before they begin.
/// </summary>
static class Calibration
{
    /// <summary>Width of a pixel on the measured display, in millimetres. A pixel is also a screen point.</summary>
    public const float PixelWidth = 0.2f;

    /// <summary>"Wrong screen size? An adult can hold this for three seconds": a link that opens the page again.</summary>
    public const string LinkText = "屏幕大小不对？请大人按住三秒";

    /// <summary>"How large is the screen?": the title of the page on which a parent measures the display.</summary>
    public const string PageTitle = "屏幕有多大？";

    /// <summary>Opens an exercise on a display that has already been measured.</summary>
    public static Play OpenMeasured(Scene exercise)
    {
        var play = Play.Open(exercise);
        play.World.Ruler.PixelWidth = PixelWidth;
        return play;
    }

    /// <summary>Opens an exercise on a display with pixels of this width, for tests that measure letters on a screenshot.</summary>
    /// <param name="pixelWidth">Width of a pixel in millimetres.</param>
    public static Play OpenForScreenshots(Scene exercise, float pixelWidth)
    {
        var play = Play.Open(exercise);
        // The width of a pixel is stored under the display's name, which is unknown before the first screenshot.
        play.Screenshot();
        play.World.Ruler.PixelWidth = pixelWidth;
        return play;
    }

    /// <summary>Taps "no card", so that the exercise begins on a display of unknown size.</summary>
    public static Play SkipCalibration(this Play play) => play.Tap("没有卡");
}
