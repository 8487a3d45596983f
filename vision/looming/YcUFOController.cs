namespace Whale.Vision.Looming;

/// <summary>A UFO that the child sees with only one eye. It blinks to attract attention.</summary>
public sealed class YcUFOController : FlyingOut
{
    public required Picture imageComponent;

    /// <summary>Number of times per second that the UFO blinks.</summary>
    const float blinkFrequency = 3;

    const float blinkMinAlpha = 0.6f;
    const float blinkMaxAlpha = 1;

    float blinkTime;

    public YcUFOController() => (expansionDuration, maxScale) = (4, 6);

    protected override float FirstScale => 1.3f;
    protected override float Distance => 0.6f;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        blinkTime += Time.Delta * blinkFrequency;
        var fraction = (MathF.Sin(MathF.Tau * blinkTime) + 1) / 2;
        imageComponent.Tint = imageComponent.Tint.WithAlpha(float.Lerp(blinkMinAlpha, blinkMaxAlpha, fraction));
    }
}
