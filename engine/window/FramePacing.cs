namespace Whale.Engine;

/// <summary>Decides which frames are drawn. Drawing fewer frames saves power.</summary>
sealed class FramePacing
{
    /// <summary>Only every nth frame is drawn while the window doesn't have the focus.</summary>
    const int BackgroundInterval = 15;

    /// <summary>Only every nth frame is drawn in a calm scene while the player does nothing.</summary>
    const int CalmInterval = 3;

    /// <summary>After a touch, a calm scene is drawn at the full frame rate for this many frames.</summary>
    const int FramesAfterTouch = 120;

    int frame;
    int lastActivity;

    /// <summary>Returns whether to draw the current frame.</summary>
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
