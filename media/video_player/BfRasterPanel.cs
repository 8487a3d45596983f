namespace Whale.Media.VideoPlayer;

/// <summary>Shows rotating discs one after another, each for a few seconds. They stimulate the eye.</summary>
public sealed class BfRasterPanel : Component
{
    int currentImageIndex;

    /// <summary>Seconds for which the current disc has been shown.</summary>
    float shownSeconds;

    public required Picture displayImage { get; init; }

    /// <summary>Pictures of the discs.</summary>
    public required Art[] rasterImages { get; init; }

    /// <summary>Seconds for which each disc is shown.</summary>
    public float displayDuration { get; init; } = 6;

    /// <summary>Whether the discs rotate.</summary>
    public bool enableRotation { get; init; } = true;

    /// <summary>Rotation of the disc in degrees per second, counter-clockwise.</summary>
    public float rotationSpeed { get; init; } = 60;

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
