namespace Whale.Kit;

/// <summary>
/// An animation of some seconds. It starts in the next frame, and ends without a call when its target or the scene is destroyed. A
/// coroutine can wait for it: <c>yield return ball.MoveTo(goal, 1);</c>
/// </summary>
public sealed class Tween
{
    const double Tolerance = 1e-4;

    readonly Entity target;
    readonly float duration;
    readonly Func<Action<float>> begin;
    readonly bool isRelative;
    readonly bool isTemporary;
    Action<float>? change;
    Func<float, float> ease = Kit.Ease.Out;
    double time;
    int rounds = 1;
    bool swings;
    bool isInRealTime;
    Action? ended;
    Tween? previous;
    Tween? next;

    /// <param name="begin">Reads the current state of the target, and returns the method that sets it for a progress from 0 to 1.</param>
    /// <param name="isRelative">Whether each repetition continues where the last one ended, instead of at the start.</param>
    /// <param name="isTemporary">Whether the animation is undone when it is stopped early.</param>
    internal Tween(Entity target, float duration, Func<Action<float>> begin, bool isRelative = false, bool isTemporary = false) =>
        (this.target, this.duration, this.begin, this.isRelative, this.isTemporary) = (target, MathF.Max(duration, 0.001f), begin, isRelative, isTemporary);

    public bool IsPaused { get; set; }
    public bool IsOver { get; private set; }

    /// <summary>
    /// The frame in which the animation was created, or in which the one before it ended. It moves from the next frame on.
    /// </summary>
    internal int Frame { get; set; }

    public Tween Ease(Func<float, float> curve)
    {
        ease = curve;
        return this;
    }

    public Tween Delay(float seconds)
    {
        time = -seconds;
        return this;
    }

    /// <summary>Also plays the animation backwards, in the same time. Both directions together are one repetition.</summary>
    public Tween PingPong()
    {
        swings = true;
        return this;
    }

    /// <summary>
    /// Repeats the animation this many times in all, or by default until it is stopped. <c>MoveBy</c> and <c>TurnBy</c> continue from where
    /// they are.
    /// </summary>
    public Tween Repeat(int times = -1)
    {
        rounds = times;
        return this;
    }

    /// <summary>Continues while the game's time is paused.</summary>
    public Tween InRealTime()
    {
        isInRealTime = true;
        return this;
    }

    /// <summary>Calls a method at the end.</summary>
    public Tween Then(Action call)
    {
        ended += call;
        return this;
    }

    /// <summary>Starts another animation at the end of this one, and returns it, so that the chain can go on.</summary>
    public Tween Then(Tween other)
    {
        (other.previous, other.IsPaused) = (this, true);
        return next = other;
    }

    /// <summary>
    /// Stops the whole chain without calling what should follow. The target stays as it is now, but a pop or a shake is undone.
    /// </summary>
    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        if (isTemporary) change?.Invoke(0);
        previous?.Stop();
        next?.Stop();
    }

    public static implicit operator Wait(Tween tween) => Wait.While(() => !tween.IsOver && tween.target);

    float Length => swings ? duration * 2 : duration;

    internal bool Moves(Node node) => target == node || target is Component component && component.Node == node;

    internal void Advance(GameTime clock)
    {
        if (!target) Stop();
        if (IsOver || IsPaused || Frame == clock.Frame) return;
        time += isInRealTime ? clock.RealDelta : clock.Delta;
        if (time + Tolerance < 0) return;
        change ??= begin();
        while (time + Tolerance >= Length)
        {
            change(swings ? 0 : 1);
            if (--rounds == 0)
            {
                IsOver = true;
                if (next != null) (next.IsPaused, next.Frame) = (false, clock.Frame);
                ended?.Invoke();
                return;
            }
            time -= Length;
            if (isRelative) change = begin();
        }
        var progress = (float)Math.Max(0, time) / duration;
        change(ease(progress > 1 ? 2 - progress : progress));
    }
}
