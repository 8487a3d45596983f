namespace Whale.Vision.GaborTraining;

/// <summary>Gabor patches side by side.</summary>
public sealed class GaborRow : Drawable
{
    public const int PatchCount = 6;

    readonly float[] patchOffsetsY = new float[PatchCount];
    Art? patch;
    float patchSize;

    /// <summary>Distance between the centres of neighbouring patches.</summary>
    float patchDistance;

    /// <summary>Vertical offset of each patch from the middle of the row, in points.</summary>
    public IReadOnlyList<float> PatchOffsetsY => patchOffsetsY;

    /// <summary>Fills the row with copies of a patch, and adapts the row's size.</summary>
    /// <param name="patchDistance">Distance between the centres of neighbouring patches.</param>
    public void Show(Art patch, float patchSize, float patchDistance, float offsetY)
    {
        this.patch = patch;
        this.patchSize = patchSize;
        this.patchDistance = patchDistance;
        Size = new(patchDistance * PatchCount, patchSize);
        Array.Fill(patchOffsetsY, offsetY);
    }

    /// <summary>
    /// Moves each patch up or down by a random offset. These offsets are scaled to have exactly this standard deviation. Otherwise, a wrong
    /// answer could by chance be less aligned than the right one.
    /// </summary>
    public void Scatter(float standardDeviation)
    {
        var randomOffsets = new float[PatchCount];
        for (var i = 0; i < PatchCount; i++) randomOffsets[i] = Random.Normal(1);
        var actualDeviation = MathF.Sqrt(randomOffsets.Average(offset => offset * offset));
        var scale = standardDeviation / actualDeviation;
        for (var i = 0; i < PatchCount; i++) patchOffsetsY[i] += randomOffsets[i] * scale;
    }

    protected override void Draw(Painter painter)
    {
        if (patch == null) return;
        for (var i = 0; i < PatchCount; i++)
        {
            var patchesFromMiddle = i - (PatchCount - 1) / 2f;
            var offset = new Vector2(patchesFromMiddle * patchDistance, patchOffsetsY[i]);
            painter.Draw(patch, Rect.Around(Area.Center + offset, new(patchSize)));
        }
    }
}
