namespace Whale.Runners.RoadRunner;

/// <summary>Blurs and tints the road while a menu page is open, so that the road doesn't distract the child.</summary>
public sealed class kbscBlurOptimized : Drawable
{
    /// <summary>The picture is halved this many times before it is blurred, because that is faster.</summary>
    const int downsample = 2;

    const int blurIterations = 2;

    /// <summary>Spread of the first blur pass, in pixels of the original picture.</summary>
    const float blurSize = 3;

    /// <summary>Spread of each blur pass, in pixels of the downscaled picture.</summary>
    static readonly float[] Spreads = [.. Enumerable.Range(0, blurIterations).Select(pass => blurSize / (1 << downsample) + pass)];

    public kbscBlurOptimized()
    {
        Order = int.MaxValue; // after everything else, because it blurs what has been drawn so far
        Tint = Color.Hex("#D6E0F0");
    }

    protected override void Draw(Painter painter) => painter.Blur(downsample, Spreads);
}
