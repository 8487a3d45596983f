namespace Whale.Runners.RoadRunner;

/// <summary>
/// Blurs and tints the road while a menu page is open, so that the road doesn't distract the child. Belongs on a child node of the camera.
/// </summary>
public sealed class kbscBlurOptimized : Drawable
{
    /// <summary>The picture is halved this many times before it is blurred, because that is faster.</summary>
    const int downsample = 2;

    const int blurIterations = 2;

    /// <summary>Spread of the first blur pass, in pixels of the original picture.</summary>
    const float blurSize = 3;

    /// <summary>
    /// Once the camera has rested for this many seconds, the blurred picture is kept, because blurring the road in every frame is slow.
    /// </summary>
    const float RestSeconds = 1;

    /// <summary>A camera that moves less than this per frame is at rest.</summary>
    const float SmallestMove = 0.01f;

    /// <summary>Spread of the first blur pass, in pixels of the downscaled picture.</summary>
    const float FirstSpread = blurSize / (1 << downsample);

    /// <summary>Spread of each blur pass. It grows by one pixel per pass.</summary>
    static readonly float[] Spreads = [.. Enumerable.Range(0, blurIterations).Select(pass => FirstSpread + pass)];

    /// <summary>Position of the camera when it last moved.</summary>
    Vector3 lastPosition;

    Vector2 windowSize;

    /// <summary>Time at which the camera last moved, or the window last changed its size.</summary>
    double lastChangeTime;

    public kbscBlurOptimized()
    {
        Order = int.MaxValue; // after everything else, because it blurs what has been drawn so far
        Tint = Color.Hex("#D6E0F0");
    }

    protected override void OnEnable() => BlurAgain();

    protected override void OnUpdate()
    {
        var hasCameraMoved = Vector3.Distance(Node.Position, lastPosition) > SmallestMove;
        if (hasCameraMoved || World.WindowSize != windowSize) BlurAgain();
    }

    void BlurAgain()
    {
        lastPosition = Node.Position;
        windowSize = World.WindowSize;
        lastChangeTime = Time.RealNow;
        HidesOthers = false; // The road has to be drawn again before it can be blurred.
    }

    protected override void Draw(Painter painter)
    {
        if (HidesOthers)
        {
            painter.RepeatBlur();
            return;
        }
        painter.Blur(downsample, Spreads);
        // From the next frame on, this picture is shown again, and the road behind it needn't be drawn.
        var hasCameraRested = Time.RealNow > lastChangeTime + RestSeconds;
        if (hasCameraRested) HidesOthers = true;
    }
}
