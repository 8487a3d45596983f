using Raylib_cs;

namespace Whale.Engine;

/// <summary>
/// Lets the previous picture fade out over a new one: everywhere when a page or popup has closed, and in areas that would flash because a
/// child hammers or shakes something. So the game never has to wait for a fade or ignore an input. Anything else is shown exactly as it was
/// drawn.
/// </summary>
sealed class Crossfade
{
    const float FadeSeconds = 0.2f;

    /// <summary>
    /// While a page is open, the window is copied this often, in seconds. Copying every frame would take a slow computer too long, and nobody
    /// sees that the copy is slightly older than the last frame.
    /// </summary>
    const float CopyPeriod = 0.1f;

    /// <summary>
    /// Flashes are looked for until this many seconds after the latest input. So nothing changes what a child trains with by only watching it.
    /// </summary>
    const double SecondsAfterInput = 2;

    readonly QuadBatch quads = new() { ToWindow = Matrix4x4.Identity };

    /// <summary>The previous picture as it was shown, or a slightly older one.</summary>
    readonly RenderTarget copy = new();

    /// <summary>
    /// For how many seconds the previous picture has been fading out in each cell. It is 0 in the cells that still keep the whole picture.
    /// </summary>
    readonly float[] fadeSeconds = new float[ScreenCell.Count];

    readonly CellColors cellColors;

    World? world;
    FlashGuard flashGuard = new();
    Box? previousPage;
    bool hasCopy;

    // Times as GameTime.RealNow.
    double copyTime;
    double previousTime;

    public Crossfade() => cellColors = new(quads);

    /// <summary>Completes a frame that was just drawn.</summary>
    public void Apply(World world, Vector2 windowSize)
    {
        if (world != this.world) Reset(world);
        var now = world.Time.RealNow;
        var frameSeconds = (float)(now - previousTime);
        previousTime = now;
        foreach (ref var seconds in fadeSeconds.AsSpan()) seconds += frameSeconds;

        var page = world.UI.FrontmostPage;
        if (page != previousPage) Array.Fill(fadeSeconds, frameSeconds);
        previousPage = page;
        if (now - world.Input.LastNewActivityTime < SecondsAfterInput) KeepFlashingCells(windowSize);

        var isFading = Array.Exists(fadeSeconds, static seconds => seconds < FadeSeconds);
        if (isFading && hasCopy) DrawCopy(frameSeconds);
        UpdateCopy(windowSize, isFading);
    }

    /// <summary>Removes what is left from another world. Only tests and benchmarks show several worlds in one window.</summary>
    void Reset(World newWorld)
    {
        world = newWorld;
        flashGuard = new();
        previousPage = newWorld.UI.FrontmostPage;
        previousTime = newWorld.Time.RealNow;
        hasCopy = false;
        Array.Fill(fadeSeconds, FadeSeconds);
    }

    void KeepFlashingCells(Vector2 windowSize)
    {
        var colors = cellColors.Measure(windowSize);
        flashGuard.See(colors, world!.Input.HasNewActivity, previousTime);
        foreach (var cell in flashGuard.FlashingCells) fadeSeconds[cell] = 0;
    }

    /// <summary>Draws the copy over each cell in which it hasn't faded out yet.</summary>
    void DrawCopy(float frameSeconds)
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        for (var cell = 0; cell < ScreenCell.Count; cell++)
        {
            var opacity = OpacityIn(cell, frameSeconds);
            if (opacity > 0) copy.AddTo(quads, Color.White.WithAlpha(opacity).Premultiplied, ScreenCell.AreaOf(cell));
        }
        quads.Flush();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>
    /// Returns the opacity of the copy in a cell. The copy is a picture in which the fade had already begun, so only the progress since then
    /// counts.
    /// </summary>
    float OpacityIn(int cell, float frameSeconds)
    {
        if (fadeSeconds[cell] == 0) return 1;
        var secondsLeft = MathF.Max(0, FadeSeconds - fadeSeconds[cell]);
        var fractionLeft = secondsLeft / (secondsLeft + frameSeconds);
        return fractionLeft * fractionLeft; // Squared, so that the child soon sees the new picture.
    }

    /// <summary>Copies the window if one of the next frames may need it.</summary>
    void UpdateCopy(Vector2 windowSize, bool isFading)
    {
        var isNeededNext = isFading || flashGuard.IsChildHasty;
        var isNeededSoon = previousPage;
        var isRecent = hasCopy && previousTime - copyTime < CopyPeriod;
        if (isNeededNext || isNeededSoon && !isRecent)
        {
            copy.CopyWindow(windowSize);
            copyTime = previousTime;
        }
        hasCopy = isNeededNext || isNeededSoon;
    }
}
