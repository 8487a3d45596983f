namespace Whale.Media.VideoPlayer;

/// <summary>Shows rotating discs one after another, each for a few seconds. They stimulate the eye.</summary>
public sealed class BfRasterPanel : Component
{
    /// <summary>Seconds for which each disc is shown.</summary>
    public float displayDuration = 6;

    /// <summary>Whether the discs rotate.</summary>
    public bool enableRotation = true;

    /// <summary>
    /// Rotation of the disc in degrees per second, counter-clockwise. Above 90, a disc with twelve rays of each colour flashes more than
    /// three times per second, which can trigger a seizure.
    /// </summary>
    public float rotationSpeed = 60;

    int currentImageIndex;

    /// <summary>Seconds for which the current disc has been shown.</summary>
    float shownSeconds;

    public required Picture displayImage { get; init; }

    /// <summary>Pictures of the discs.</summary>
    public required Art[] rasterImages { get; init; }

    protected override void OnEnable() => Show(0);

    protected override void OnUpdate()
    {
        shownSeconds += Time.Delta;
        if (shownSeconds >= displayDuration) Show((currentImageIndex + 1) % rasterImages.Length);
        if (enableRotation) displayImage.Node.LocalAngle = shownSeconds * rotationSpeed;
    }

    void Show(int index)
    {
        currentImageIndex = index;
        shownSeconds = 0;
        displayImage.Art = rasterImages[index];
    }
}
