namespace Whale.Engine;

/// <summary>Decides which frames are drawn. Skipping some saves power, because drawing takes by far the most time.</summary>
sealed class FramePacing
{
    /// <summary>While the window doesn't have the focus, only one frame out of this many is drawn.</summary>
    const int BackgroundInterval = 15;

    /// <summary>In a calm scene that nobody touches, only one frame out of this many is drawn.</summary>
    const int CalmInterval = 3;

    /// <summary>Number of frames after a touch in which a scene with <see cref="Scene.IsCalm"/> is still drawn at the full rate.</summary>
    const int FramesAfterTouch = 120;

    int frame;
    int lastActivity;

    /// <summary>Returns whether to draw the frame that the world has just played.</summary>
    /// <param name="hasFilm">
    /// Whether a film is shown. All its frames are drawn, even without the focus, because it may be on a second display.
    /// </param>
    public bool IsDue(World world, bool hasFilm)
    {
        frame++;
        if (world.Input.HasActivity) lastActivity = frame;
        var isAtRest = world.IsCalm && frame - lastActivity > FramesAfterTouch;
        return hasFilm || frame % (!world.IsFocused ? BackgroundInterval : isAtRest ? CalmInterval : 1) == 0;
    }
}
