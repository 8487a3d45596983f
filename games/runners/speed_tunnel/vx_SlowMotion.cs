using static Whale.Runners.SpeedTunnel.vx_GlobalEvents;

namespace Whale.Runners.SpeedTunnel;

/// <summary>Slows the game down for a moment, to be looked at.</summary>
public sealed class vx_SlowMotion : Single<vx_SlowMotion>
{
    public SoundClip? SlowInAudio, SlowOutAudio;

    /// <param name="duration">In real seconds.</param>
    /// <param name="shake">Whether it ends with a jolt.</param>
    public void DoSlow(float duration, float timeScale, bool shake)
    {
        StopRoutines();
        vx_Event.Global.DispatchEvent(new OnSlowMotion(duration));
        Run(Slow(duration, timeScale, shake));
    }

    IEnumerator<Wait> Slow(float duration, float timeScale, bool shake)
    {
        Sound.Play(SlowInAudio);
        Time.Scale = timeScale;
        yield return Wait.RealSeconds(duration);
        yield return Wait.While(() => Time.Scale == 0); // held by a pause, or while the child is asked something
        Time.Scale = 1;
        Sound.Play(SlowOutAudio);
        if (shake) vx_Shaker.Instance?.Do(2);
    }
}
