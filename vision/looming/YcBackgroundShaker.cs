namespace Whale.Vision.Looming;

/// <summary>Shakes its node briefly every few seconds.</summary>
public sealed class YcBackgroundShaker : Component
{
    /// <summary>Maximum offset of a shake in points, at <see cref="YcCircleController.ReferenceWidth"/>.</summary>
    const float shakeIntensity = 10;

    /// <summary>Duration of a shake, and limits of the pause between two shakes, in seconds.</summary>
    const float shakeDuration = 0.5f, minShakeInterval = 3, maxShakeInterval = 8;

    /// <summary>Strength of the shake over its duration. Both range from 0 to 1.</summary>
    public Func<float, float> shakeCurve = fraction => 1 - Ease.Smooth(fraction);

    Coroutine? scheduler;
    Vector2 originalPosition;

    public bool IsShaking { get; private set; }
    public bool IsShakeEnabled => scheduler is { IsDone: false };

    public void StartShaking()
    {
        if (IsShakeEnabled) return;
        originalPosition = Node.LocalPosition2D;
        scheduler = Run(ShakeNowAndThen());
    }

    public void StopShaking()
    {
        if (!IsShakeEnabled) return;
        scheduler?.Stop();
        ResetPosition();
    }

    IEnumerator<Wait> ShakeNowAndThen()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(minShakeInterval, maxShakeInterval));
            IsShaking = true;
            for (var elapsed = 0f; elapsed < shakeDuration; elapsed += Time.Delta)
            {
                if (Time.Delta > 0) Node.LocalPosition2D = originalPosition + Random.InCircle() * shakeCurve(elapsed / shakeDuration) * Intensity;
                yield return Wait.NextFrame;
            }
            ResetPosition();
        }
    }

    float Intensity => shakeIntensity * Screen.Size.X / YcCircleController.ReferenceWidth;

    void ResetPosition() => (Node.LocalPosition2D, IsShaking) = (originalPosition, false);
}
