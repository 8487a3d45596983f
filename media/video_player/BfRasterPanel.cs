namespace Whale.Media.VideoPlayer;

/// <summary>Shows rotating discs one after another, each for a few seconds. They stimulate the eye.</summary>
public sealed class BfRasterPanel : Component
{
    public required Picture displayImage { get; init; }
    public required Art[] rasterImages { get; init; }
    const float displayDuration = 6;

    /// <summary>Rotation of the disc in degrees per second, counter-clockwise.</summary>
    const float rotationSpeed = 60;

    int currentImageIndex;
    float shownFor;

    protected override void OnEnable() => Show(0);

    protected override void OnUpdate()
    {
        shownFor += Time.Delta;
        if (shownFor >= displayDuration) Show((currentImageIndex + 1) % rasterImages.Length);
        displayImage.Node.LocalAngle = shownFor * rotationSpeed;
    }

    void Show(int index)
    {
        (currentImageIndex, shownFor) = (index, 0);
        displayImage.Art = rasterImages[index];
    }
}
