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
    /// Moves each patch up or down by a random distance. The standard deviation of these distances is exact, because otherwise, a wrong
    /// answer would sometimes be less aligned than the right one.
    /// </summary>
    public void Scatter(float standardDeviation)
    {
        var distances = Array.ConvertAll(patchOffsetsY, _ => Random.Normal(1));
        var actualDeviation = MathF.Sqrt(distances.Average(distance => distance * distance));
        var scale = standardDeviation / actualDeviation;
        for (var i = 0; i < PatchCount; i++) patchOffsetsY[i] += distances[i] * scale;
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
