namespace Whale.Vision.Looming;

/// <summary>Shakes its node briefly every few seconds.</summary>
public sealed class YcBackgroundShaker : Component
{
    /// <summary>Maximum offset of a shake in points, at <see cref="YcCircleController.ReferenceWidth"/>.</summary>
    public float shakeIntensity = 10;

    /// <summary>Duration of a shake in seconds.</summary>
    public float shakeDuration = 0.5f;

    /// <summary>Shortest pause between two shakes in seconds.</summary>
    public float minShakeInterval = 3;

    /// <summary>Longest pause between two shakes in seconds.</summary>
    public float maxShakeInterval = 8;

    /// <summary>Strength of the shake over its duration. Both range from 0 to 1.</summary>
    public Func<float, float> shakeCurve = fraction => 1 - Ease.Smooth(fraction);

    Coroutine? scheduler;
    Vector2 originalPosition;

    public bool IsShaking { get; private set; }

    /// <summary>Whether the node shakes every few seconds. <see cref="IsShaking"/> is true only during a shake.</summary>
    public bool IsShakeEnabled => scheduler is { IsDone: false };

    /// <summary>Schedules the first shake, after which others follow.</summary>
    public void StartShaking()
    {
        if (IsShakeEnabled) return;
        originalPosition = Node.LocalPosition2D;
        scheduler = Run(ShakeNowAndThen());
    }

    IEnumerator<Wait> ShakeNowAndThen()
    {
        while (true)
        {
            yield return Wait.Seconds(Random.Range(minShakeInterval, maxShakeInterval));
            IsShaking = true;
            var elapsed = 0f;
            while (elapsed < shakeDuration)
            {
                var isPaused = Time.Delta <= 0;
                if (!isPaused) Shake(elapsed / shakeDuration);
                yield return Wait.NextFrame;
                elapsed += Time.Delta;
            }
            ResetPosition();
        }
    }

    /// <param name="progress">Progress of the shake, from 0 to 1.</param>
    void Shake(float progress)
    {
        var maxOffset = shakeIntensity * Screen.Size.X / YcCircleController.ReferenceWidth;
        Node.LocalPosition2D = originalPosition + Random.InCircle() * shakeCurve(progress) * maxOffset;
    }

    void ResetPosition()
    {
        Node.LocalPosition2D = originalPosition;
        IsShaking = false;
    }

    public void StopShaking()
    {
        if (!IsShakeEnabled) return;
        scheduler?.Stop();
        ResetPosition();
    }
}
