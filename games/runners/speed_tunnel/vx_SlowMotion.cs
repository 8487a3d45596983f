namespace Whale.Runners.SpeedTunnel;

/// <summary>Slows the game down for a moment, so that the child can look around.</summary>
public sealed class vx_SlowMotion : Component
{
    public bool IsOn { get; private set; }

    /// <param name="duration">Duration in real seconds, not in slowed-down ones.</param>
    public void DoSlow(float duration, float timeScale)
    {
        StopCoroutines();
        Run(Slow(duration, timeScale));
    }

    public void Stop()
    {
        StopCoroutines();
        (IsOn, Time.Scale) = (false, 1);
    }

    IEnumerator<Wait> Slow(float duration, float timeScale)
    {
        Sound.Play(Sounds.Whoosh);
        (IsOn, Time.Scale) = (true, timeScale);
        yield return Wait.RealSeconds(duration);
        (IsOn, Time.Scale) = (false, 1);
        Sound.Play(Sounds.Whoosh);
    }
}
