namespace Whale.Runners.RoadRunner;

/// <summary>Blurs and tints the road while a menu page is open, so that the road doesn't distract the child.</summary>
public sealed class kbscBlurOptimized : Drawable
{
    const int downsample = 2, blurIterations = 2;
    const float blurSize = 3;

    /// <summary>Spread of each blur pass, in pixels of the downscaled picture.</summary>
    static readonly float[] Spreads = [.. Enumerable.Range(0, blurIterations).Select(round => blurSize / (1 << downsample) + round)];

    public kbscBlurOptimized() => (Order, Tint) = (int.MaxValue, Color.Hex("#D6E0F0"));

    protected override void Draw(Painter painter) => painter.Blur(downsample, Spreads);
}
