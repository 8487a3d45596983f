using Raylib_cs;

namespace Whale.Engine;

/// <summary>
/// Lets pages and popups fade out. While one is open, the window is copied from time to time. When the page closes or another one covers
/// it, the copy fades out over the new picture. So the player can use what is behind the page at once, and no game has to do anything.
/// </summary>
sealed class PageFade(QuadBatch quads)
{
    const float Seconds = 0.2f;

    /// <summary>
    /// Seconds between two copies. Copying every frame would take a slow computer too long, and nobody sees that the copy is slightly older
    /// than the last frame.
    /// </summary>
    const float CopyPeriod = 0.1f;

    readonly RenderTarget copy = new();

    /// <summary>Whether the <see cref="copy"/> shows the page that was open in the last frame.</summary>
    bool hasCopy;

    /// <summary>The page in the copy.</summary>
    Box? copiedPage;

    World? world;

    // Times as GameTime.RealNow.
    double copyTime;
    double lastFrameTime;
    double fadeStart;

    /// <summary>Completes a frame that was just drawn: draws the copy over it while the copy fades out, or updates the copy.</summary>
    public void CompleteFrame(World world, Vector2 windowSize)
    {
        if (world != this.world) Reset(world);
        var now = world.Time.RealNow;
        var openPage = world.UI.FrontmostPage;
        var hasPageChanged = hasCopy && openPage != copiedPage;
        if (hasPageChanged)
        {
            hasCopy = false;
            fadeStart = lastFrameTime;
        }
        lastFrameTime = now;

        var fractionLeft = 1 - (float)(now - fadeStart) / Seconds;
        var isCopyDue = !hasCopy || now - copyTime >= CopyPeriod;
        if (fractionLeft > 0)
        {
            // Fades quickly at first, so that the player soon sees the new picture.
            DrawCopy(opacity: fractionLeft * fractionLeft);
        }
        else if (openPage && isCopyDue)
        {
            copy.CopyWindow(windowSize);
            copyTime = now;
            copiedPage = openPage;
            hasCopy = true;
        }
    }

    /// <summary>Forgets the pages of the previous world. Only tests and benchmarks show several worlds in one window.</summary>
    void Reset(World newWorld)
    {
        world = newWorld;
        hasCopy = false;
        fadeStart = double.NegativeInfinity;
    }

    void DrawCopy(float opacity)
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        quads.ToWindow = Matrix4x4.Identity;
        copy.AddTo(quads, Color.White.WithAlpha(opacity).Premultiplied);
        quads.Flush();
        Rlgl.SetBlendMode(BlendMode.Alpha);
    }
}
