namespace Whale.Engine;

/// <summary>Decides which frames are drawn. Drawing fewer frames saves power.</summary>
sealed class FramePacing
{
    /// <summary>While the window doesn't have the focus, only one in this many frames is drawn.</summary>
    const int BackgroundInterval = 15;

    /// <summary>While the player does nothing in a calm scene, only one in this many frames is drawn.</summary>
    const int CalmInterval = 3;

    /// <summary>In a scene with few animations, the frame rate drops after this many seconds without input.</summary>
    const double SecondsAfterInput = 2;

    int frame;

    /// <summary>Counts the current frame. Returns whether to draw it.</summary>
    /// <param name="hasFilm">
    /// Whether a film is shown. A child may watch it on a second display, so all its frames are drawn even when the window isn't focused.
    /// </param>
    public bool Advance(World world, bool hasFilm)
    {
        frame++;
        return hasFilm || frame % IntervalFor(world) == 0;
    }

    /// <summary>Returns the number of frames of which one is drawn.</summary>
    int IntervalFor(World world)
    {
        if (!world.IsFocused) return BackgroundInterval;
        var isPlayerIdle = world.Time.RealNow - world.Input.LastNewActivityTime > SecondsAfterInput;
        return world.IsCalm && isPlayerIdle ? CalmInterval : 1;
    }
}
