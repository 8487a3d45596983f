using Raylib_cs;

namespace Whale.Engine;

/// <summary>
/// Lets the previous picture fade out over a new one: everywhere if a page or popup has closed or been covered by another one, and
/// otherwise in areas that would flash because a child hammers something. So the game never has to wait for a fade or ignore an
/// input. Anything else is shown exactly as it was drawn.
/// </summary>
sealed class Crossfade
{
    const float FadeSeconds = 0.2f;

    /// <summary>
    /// Seconds between two copies of the window while a page is open. Copying every frame would take a slow computer too long, and nobody
    /// sees that the copy is slightly older than the last frame.
    /// </summary>
    const float CopyPeriod = 0.1f;

    /// <summary>
    /// Flashes are hidden until this many seconds after the latest press. Later, the child only watches, and sees each stimulus exactly as
    /// it was drawn.
    /// </summary>
    const double SecondsAfterInput = 2;

    readonly QuadBatch quads = new() { ToWindow = Matrix4x4.Identity };

    /// <summary>The previous picture as it was shown, or a slightly older one.</summary>
    readonly RenderTarget copy = new();

    /// <summary>Number of seconds for which the previous picture has been fading out in each cell.</summary>
    readonly float[] fadeSeconds = new float[ScreenCell.Count];

    /// <summary>Opacity with which the copy covers each cell in this frame.</summary>
    readonly float[] opacities = new float[ScreenCell.Count];

    readonly CellColors cellColors;

    World? world;
    FlashGuard flashGuard = new();
    Box? frontmostPage;

    /// <summary>Whether <see cref="copy"/> is recent enough to be shown.</summary>
    bool hasCopy;

    // Times of the latest copy and of the latest frame, as GameTime.RealNow.
    double copyTime;
    double frameTime;

    double pressTime = double.NegativeInfinity;

    public Crossfade() => cellColors = new(quads);

    /// <summary>Completes a frame that was just drawn.</summary>
    public void Apply(World world, Vector2 windowSize)
    {
        if (world != this.world) Reset(world);
        var frameSeconds = (float)(world.Time.RealNow - frameTime);
        frameTime = world.Time.RealNow;
        foreach (ref var seconds in fadeSeconds.AsSpan()) seconds += frameSeconds;

        var previousPage = frontmostPage;
        frontmostPage = world.UI.FrontmostPage;
        // If a popup opens over the game, there may be no copy. The popup then appears at once, so its first frames mustn't fade out over it.
        if (frontmostPage != previousPage && hasCopy) Array.Fill(fadeSeconds, frameSeconds); // The fade begins with this frame.
        // Movements don't count, because a child who paints, steers or drags something quickly has to see it move.
        if (world.Input.HasAnyPress) pressTime = frameTime;
        for (var cell = 0; cell < ScreenCell.Count; cell++) opacities[cell] = hasCopy ? OpacityIn(cell, frameSeconds) : 0;
        if (frameTime - pressTime < SecondsAfterInput) HoldFlashingCells(windowSize);

        var isCopyVisible = Array.Exists(opacities, static opacity => opacity > 0);
        if (isCopyVisible) DrawCopy();
        UpdateCopy(windowSize, isCopyVisible);
    }

    /// <summary>Removes what is left from another world. Only tests and benchmarks show several worlds in one window.</summary>
    void Reset(World newWorld)
    {
        world = newWorld;
        flashGuard = new();
        frontmostPage = newWorld.UI.FrontmostPage;
        frameTime = newWorld.Time.RealNow;
        hasCopy = false;
        Array.Fill(fadeSeconds, FadeSeconds);
    }

    /// <summary>Lets the cells that would flash keep the previous picture. When they no longer would, it fades out.</summary>
    void HoldFlashingCells(Vector2 windowSize)
    {
        flashGuard.See(cellColors.Measure(windowSize), opacities, pressTime, frameTime);
        foreach (var cell in flashGuard.HeldCells)
        {
            opacities[cell] = 1;
            fadeSeconds[cell] = 0;
        }
    }

    /// <summary>
    /// Returns the opacity of the copy in a cell. During a fade, the copy shows the previous frame, which had already faded in part. So
    /// only the progress since that frame counts.
    /// </summary>
    float OpacityIn(int cell, float frameSeconds)
    {
        var secondsLeft = FadeSeconds - fadeSeconds[cell];
        if (secondsLeft <= 0) return 0;
        var fractionLeft = secondsLeft / (secondsLeft + frameSeconds);
        return fractionLeft * fractionLeft; // Squared, so that the child soon sees the new picture.
    }

    void DrawCopy()
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        for (var cell = 0; cell < ScreenCell.Count; cell++)
        {
            if (opacities[cell] > 0) copy.AddTo(quads, Color.White.WithAlpha(opacities[cell]).Premultiplied, ScreenCell.AreaOf(cell));
        }
        quads.Flush();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>Copies the window if one of the next frames may need it.</summary>
    void UpdateCopy(Vector2 windowSize, bool isCopyVisible)
    {
        var needsEachFrame = isCopyVisible || flashGuard.IsChildHasty;
        bool isPageOpen = frontmostPage; // If the page closes, a slightly older copy is good enough.
        var isCopyRecent = hasCopy && frameTime - copyTime < CopyPeriod;
        if (needsEachFrame || isPageOpen && !isCopyRecent)
        {
            copy.CopyWindow(windowSize);
            copyTime = frameTime;
        }
        hasCopy = needsEachFrame || isPageOpen;
    }
}
