namespace Whale.Vision.GaborTraining;

/// <summary>Gabor patches side by side.</summary>
public sealed class GaborRow : Drawable
{
    public const int Length = 6;

    readonly float[] heights = new float[Length];
    Art? patch;
    float patchSize;

    /// <summary>Vertical position of each patch, relative to the middle of the row.</summary>
    public IReadOnlyList<float> Heights => heights;

    /// <summary>Fills the row with copies of a patch, and adapts the row's size.</summary>
    /// <param name="distance">Distance between the centres of neighbouring patches.</param>
    public void Show(Art patch, float patchSize, float distance, float height)
    {
        (this.patch, this.patchSize) = (patch, patchSize);
        Size = new(distance * Length, patchSize);
        Array.Fill(heights, height);
    }

    public void Scatter(float deviation)
    {
        for (var i = 0; i < Length; i++) heights[i] += Random.Normal(deviation);
    }

    protected override void Draw(Painter painter)
    {
        if (patch == null) return;
        for (var i = 0; i < Length; i++)
        {
            var position = new Vector2((i - (Length - 1) / 2f) * Size.X / Length, heights[i]);
            painter.Draw(patch, Rect.Around(Area.Center + position, new(patchSize)));
        }
    }
}
