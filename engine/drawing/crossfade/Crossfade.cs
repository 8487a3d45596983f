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
    /// A frame lets fades advance by at most this many seconds. The first frames of a scene take long, so the fade would otherwise be over
    /// before the child sees it.
    /// </summary>
    const float MaxStepSeconds = 1 / 30f;

    /// <summary>
    /// The window is measured until this many seconds after the latest press. Later, the child only watches, and sees each stimulus exactly
    /// as it was drawn.
    /// </summary>
    const double SecondsAfterPress = 1;

    /// <summary>
    /// Seconds between two measurements while the child presses something only now and then. Measuring every frame would take too long on a
    /// computer without a graphics card. One that draws only 20 frames per second measures them all.
    /// </summary>
    const double CalmInterval = 0.045;

    static readonly int[] AllCells = [.. Enumerable.Range(0, ScreenCell.Count)];

    readonly QuadBatch quads = new() { ToWindow = Matrix4x4.Identity };

    /// <summary>The previous frame as it was shown.</summary>
    readonly RenderTarget previousFrame = new();

    /// <summary>The picture that fades out. Each cell shows the frame before its fade began.</summary>
    readonly RenderTarget oldPicture = new();

    /// <summary>Number of seconds for which the old picture has been fading out in each cell.</summary>
    readonly float[] fadeSeconds = new float[ScreenCell.Count];

    /// <summary>Opacity with which the old picture covers each cell.</summary>
    readonly float[] opacities = new float[ScreenCell.Count];

    readonly CellColors cellColors;

    World? world;
    Vector2 windowSize;
    FlashGuard flashGuard = new();
    Box? frontmostPage;

    /// <summary>Whether <see cref="previousFrame"/> has been copied. It isn't needed while the child plays calmly.</summary>
    bool hasPreviousFrame;

    // Times as GameTime.RealNow.
    double frameTime;
    double pressTime;
    double measuredTime;

    public Crossfade() => cellColors = new(quads);

    /// <summary>Whether this frame has to be measured, so that flashes are noticed if the child begins to hammer something.</summary>
    bool IsMeasurementDue
    {
        get
        {
            if (frameTime - pressTime >= SecondsAfterPress) return false;
            var isNewPress = pressTime > measuredTime;
            return isNewPress || flashGuard.IsChildHasty || frameTime - measuredTime >= CalmInterval;
        }
    }

    /// <summary>Completes a frame that was just drawn.</summary>
    public void Apply(World world, Vector2 windowSize)
    {
        if (world != this.world || windowSize != this.windowSize) Reset(world, windowSize);
        var stepSeconds = StepSeconds((float)(world.Time.RealNow - frameTime));
        frameTime = world.Time.RealNow;
        for (var cell = 0; cell < ScreenCell.Count; cell++) SetFade(cell, fadeSeconds[cell] + stepSeconds);

        var previousPage = frontmostPage;
        frontmostPage = world.UI.FrontmostPage;
        // This frame already shows the first step of the fade.
        if (frontmostPage != previousPage) FadeOutPreviousFrame(AllCells, stepSeconds);

        pressTime = world.Input.LastPressTime;
        if (IsMeasurementDue) HoldFlashingCells();

        DrawOldPicture();
        CopyFrame();
    }

    /// <summary>
    /// Removes what is left from a window of another size, or from another world. Only tests and benchmarks show several worlds in one
    /// window.
    /// </summary>
    void Reset(World newWorld, Vector2 newWindowSize)
    {
        world = newWorld;
        windowSize = newWindowSize;
        flashGuard = new();
        frontmostPage = newWorld.UI.FrontmostPage;
        frameTime = newWorld.Time.RealNow;
        measuredTime = double.NegativeInfinity;
        hasPreviousFrame = false;
        Array.Fill(fadeSeconds, FadeSeconds);
    }

    /// <summary>Returns by how many seconds the fades advance in this frame.</summary>
    static float StepSeconds(float secondsSinceFrame)
    {
        // A window in the background skips frames, and so do screenshots. A fade is over by then.
        if (secondsSinceFrame >= FadeSeconds) return FadeSeconds;
        return MathF.Min(secondsSinceFrame, MaxStepSeconds);
    }

    /// <summary>Sets for how many seconds the old picture has been fading out in a cell.</summary>
    void SetFade(int cell, float seconds)
    {
        var fractionLeft = MathF.Max(0, 1 - seconds / FadeSeconds);
        fadeSeconds[cell] = seconds;
        opacities[cell] = fractionLeft * fractionLeft; // Squared, so that the child soon sees the new picture.
    }

    /// <summary>Lets the cells that would flash keep the previous frame. When they no longer would, it fades out.</summary>
    void HoldFlashingCells()
    {
        measuredTime = frameTime;
        flashGuard.CheckFrame(cellColors.Measure(windowSize), opacities, pressTime, frameTime);
        if (flashGuard.HeldCells.Count > 0) FadeOutPreviousFrame(flashGuard.HeldCells, seconds: 0);
    }

    /// <summary>Lets the previous frame fade out in these cells, if it has been copied.</summary>
    /// <param name="seconds">Number of seconds for which it has already been fading out.</param>
    void FadeOutPreviousFrame(IEnumerable<int> cells, float seconds)
    {
        if (!hasPreviousFrame) return;
        var window = Rlgl.GetActiveFramebuffer();
        oldPicture.Resize(previousFrame.Width, previousFrame.Height);
        oldPicture.Select();
        Rlgl.DisableColorBlend();
        foreach (var cell in cells)
        {
            previousFrame.AddTo(quads, Color.White, ScreenCell.AreaOf(cell));
            SetFade(cell, seconds);
        }
        flashGuard.BeginFade(cells);
        quads.Flush();
        Rlgl.EnableColorBlend();
        Rlgl.EnableFramebuffer(window);
        Rlgl.Viewport(0, 0, (int)windowSize.X, (int)windowSize.Y);
    }

    /// <summary>Draws the old picture over each cell in which it hasn't faded out yet.</summary>
    void DrawOldPicture()
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        for (var cell = 0; cell < ScreenCell.Count; cell++)
        {
            if (opacities[cell] == 0) continue;
            var tint = Color.White.WithAlpha(opacities[cell]);
            oldPicture.AddTo(quads, tint.Premultiplied, ScreenCell.AreaOf(cell));
        }
        quads.Flush();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }

    /// <summary>Copies the window if this frame may have to fade out over the next one.</summary>
    void CopyFrame()
    {
        bool isPageOpen = frontmostPage;
        hasPreviousFrame = isPageOpen || flashGuard.IsChildHasty;
        if (hasPreviousFrame) previousFrame.CopyWindow(windowSize);
    }
}
