namespace Whale.Tests.Vision;

/// <summary>A pixel of an exercise for red and blue glasses, with and without the pictures for each eye.</summary>
/// <param name="All">Its colour with all pictures.</param>
/// <param name="Left">Its colour without the pictures for the right eye.</param>
/// <param name="Right">Its colour without the pictures for the left eye.</param>
/// <param name="Background">Its colour with neither of them, but with the pictures that both eyes see.</param>
readonly record struct EyePixel(Color All, Color Left, Color Right, Color Background)
{
    /// <summary>A pixel belongs to a picture if the picture makes it brighter by at least this much.</summary>
    const float MinContrast = 0.3f;

    /// <summary>A colour value below this counts as dark. On a display, 0.3 is only 7% as bright as 1.</summary>
    const float Dark = 0.3f;

    // Through the glasses, the left eye sees only blue, and the right eye only red.
    public bool IsSeenByLeft => All.B > Background.B + MinContrast;
    public bool IsSeenByRight => All.R > Background.R + MinContrast;

    /// <summary>
    /// Whether pictures for the left eye change only the blue of the background, and pictures for the right eye change only the red.
    /// </summary>
    public bool IsSeparate
    {
        get
        {
            var backgroundWithBlue = Background with { B = All.B };
            var backgroundWithRed = Background with { R = All.R };
            return Left == backgroundWithBlue && Right == backgroundWithRed;
        }
    }

    /// <summary>Whether the pixel belongs to a picture whose background isn't dark to the same eye.</summary>
    public bool HasBrightBackground
    {
        get
        {
            var isBrightForLeft = IsSeenByLeft && Background.B >= Dark;
            var isBrightForRight = IsSeenByRight && Background.R >= Dark;
            return isBrightForLeft || isBrightForRight;
        }
    }

    /// <summary>Pauses an exercise and returns all of its pixels.</summary>
    public static IEnumerable<EyePixel> Capture(Play play)
    {
        play.World.ReportFocus(false); // pauses the exercise, so that the screenshots can be compared
        Screenshot all, left, right, background;
        // All tests draw in the same window. Another one must not do so between these screenshots.
        lock (Display.WindowLock)
        {
            play.Screenshot(); // Discards the first screenshot, because it can be less sharp than the next ones.
            all = play.Screenshot();
            left = CaptureWithout(play, Eye.Right);
            right = CaptureWithout(play, Eye.Left);
            background = CaptureWithout(play, Eye.Left, Eye.Right);
        }
        return
            from y in Enumerable.Range(0, all.Height)
            from x in Enumerable.Range(0, all.Width)
            select new EyePixel(all[x, y], left[x, y], right[x, y], background[x, y]);
    }

    /// <summary>Takes a screenshot without the pictures that only these eyes see.</summary>
    static Screenshot CaptureWithout(Play play, params Eye[] eyes)
    {
        var hiddenPictures = play.World.FindAll<Drawable>().FindAll(drawable => eyes.Contains(drawable.Eye));
        foreach (var picture in hiddenPictures) picture.IsEnabled = false;
        var screenshot = play.Screenshot();
        foreach (var picture in hiddenPictures) picture.IsEnabled = true;
        return screenshot;
    }
}
