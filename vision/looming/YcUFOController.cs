namespace Whale.Vision.Looming;

/// <summary>A UFO that the child sees with only one eye. It blinks to attract attention.</summary>
public sealed class YcUFOController : FlyingOut
{
    /// <summary>Number of times per second that the UFO blinks. More than three can trigger a seizure.</summary>
    public float blinkFrequency = 3;

    // Lowest and highest opacity of the UFO while it blinks.
    public float blinkMinAlpha = 0.6f;
    public float blinkMaxAlpha = 1;

    public required Picture imageComponent;

    /// <summary>Number of blinks since the UFO appeared, not a time in seconds.</summary>
    float blinkTime;

    public YcUFOController()
    {
        expansionDuration = 4;
        maxScale = 6;
    }

    protected override float InitialScale => 1.3f;
    protected override float FlightLengthInDiagonals => 0.6f;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        blinkTime += Time.Delta * blinkFrequency;
        var brightness = (MathF.Sin(MathF.Tau * blinkTime) + 1) / 2;
        var alpha = float.Lerp(blinkMinAlpha, blinkMaxAlpha, brightness);
        imageComponent.Tint = imageComponent.Tint.WithAlpha(alpha);
    }
}
