namespace Whale.Engine;

/// <summary>Decides which frames are drawn. Drawing fewer frames saves power.</summary>
sealed class FramePacing
{
    /// <summary>Seconds between two drawn frames while the window doesn't have the focus.</summary>
    const float BackgroundSeconds = 0.25f;

    /// <summary>Seconds between two drawn frames while the player does nothing in a calm scene.</summary>
    const float CalmSeconds = 0.05f;

    /// <summary>In a scene with few animations, the frame rate drops after this many seconds without input.</summary>
    const double SecondsAfterInput = 2;

    /// <summary>The world's <see cref="GameTime.RealNow"/> in the last drawn frame.</summary>
    double lastDrawnTime;

    /// <summary>Begins a frame. Returns whether to draw it.</summary>
    /// <param name="hasFilm">
    /// Whether a film is shown. A child may watch it on a second display, so all its frames are drawn even when the window isn't focused.
    /// </param>
    public bool Advance(World world, bool hasFilm)
    {
        // If the next drawn frame is due between two updates, the nearer one is drawn.
        var tolerance = world.Time.RealDelta / 2;
        var isDue = world.Time.RealNow - lastDrawnTime >= SecondsBetweenFrames(world) - tolerance;
        if (!isDue && !hasFilm) return false;
        lastDrawnTime = world.Time.RealNow;
        return true;
    }

    /// <summary>Returns the seconds between two drawn frames, or 0 if all frames are drawn.</summary>
    float SecondsBetweenFrames(World world)
    {
        if (!world.IsFocused) return BackgroundSeconds;
        var isPlayerIdle = world.Time.RealNow - world.Input.LastNewActivityTime > SecondsAfterInput;
        return world.IsCalm && isPlayerIdle ? CalmSeconds : 0;
    }
}
