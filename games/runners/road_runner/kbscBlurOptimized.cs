namespace Whale.Runners.RoadRunner;

/// <summary>
/// Blurs and tints the road while a menu page is open, so that the road doesn't distract the child. Belongs on a child node of the camera.
/// </summary>
public sealed class kbscBlurOptimized : Blur
{
    const int downsample = 2;
    const int blurIterations = 2;

    /// <summary>Spread of the first blur pass, in pixels of the original picture.</summary>
    const float blurSize = 3;

    /// <summary>
    /// Once the camera has rested for this many seconds, the blurred picture is frozen, because blurring the road in every frame is slow.
    /// </summary>
    const float RestSeconds = 1;

    /// <summary>A camera that moves less than this per frame is at rest.</summary>
    const float SmallestMove = 0.01f;

    /// <summary>Position of the camera when it last moved.</summary>
    Vector3 lastPosition;

    Vector2 windowSize;

    /// <summary>Time at which the camera last moved, or the window last changed its size.</summary>
    double lastChangeTime;

    public kbscBlurOptimized()
    {
        Order = int.MaxValue; // after everything else, because it blurs what has been drawn so far
        Tint = Color.Hex("#D6E0F0");
        Halvings = downsample;
        // The spread grows by one pixel per pass.
        const float firstSpread = blurSize / (1 << downsample);
        Spreads = [.. Enumerable.Range(0, blurIterations).Select(pass => firstSpread + pass)];
    }

    protected override void OnEnable() => Unfreeze();

    protected override void OnUpdate()
    {
        var hasCameraMoved = Vector3.Distance(Node.Position, lastPosition) > SmallestMove;
        if (hasCameraMoved || World.WindowSize != windowSize) Unfreeze();
        else if (Time.RealNow > lastChangeTime + RestSeconds) IsFrozen = true;
    }

    void Unfreeze()
    {
        lastPosition = Node.Position;
        windowSize = World.WindowSize;
        lastChangeTime = Time.RealNow;
        IsFrozen = false;
    }
}
