namespace Whale.Runners.SpeedTunnel;

/// <summary>Slows the game down for a moment, so that the child can look around.</summary>
public sealed class vx_SlowMotion : Component
{
    public bool IsOn { get; private set; }

    /// <summary>Starts slow motion, even if it is already on.</summary>
    /// <param name="duration">Duration in real seconds, not in slowed-down ones.</param>
    public void DoSlow(float duration, float timeScale)
    {
        StopCoroutines();
        Run(Slow(duration, timeScale));
    }

    public void Stop()
    {
        StopCoroutines();
        ReturnToNormal();
    }

    IEnumerator<Wait> Slow(float duration, float timeScale)
    {
        Sound.Play(Sounds.Whoosh);
        IsOn = true;
        Time.Scale = timeScale;
        yield return Wait.RealSeconds(duration);
        ReturnToNormal();
        Sound.Play(Sounds.Whoosh);
        ShakeScreen(vx_GameManager.SmallShake);
    }

    void ReturnToNormal()
    {
        IsOn = false;
        Time.Scale = 1;
    }
}
