namespace Whale.Kit;

/// <summary>
/// An animation. It starts in the next frame. If its target is destroyed, it stops without calling the methods passed to <c>Then</c>. A
/// coroutine can wait for its end: <c>yield return ball.MoveTo(goal, 1);</c>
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

    /// <param name="begin">Returns a method that updates the target. The method gets the animation's progress, from 0 to 1.</param>
    /// <param name="isRelative">Whether each repetition continues where the previous one has ended.</param>
    /// <param name="isTemporary">Whether stopping the animation early restores the target's original state.</param>
    internal Tween(Entity target, float duration, Func<Action<float>> begin, bool isRelative = false, bool isTemporary = false) =>
        (this.target, this.duration, this.begin, this.isRelative, this.isTemporary) = (target, MathF.Max(duration, 0.001f), begin, isRelative, isTemporary);

    public bool IsPaused { get; set; }
    public bool IsOver { get; private set; }

    /// <summary>Number of the last game frame before the animation starts.</summary>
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

    /// <summary>Plays the animation forwards and then backwards. Both together count as one repetition.</summary>
    public Tween PingPong()
    {
        swings = true;
        return this;
    }

    /// <summary>
    /// Plays the animation this many times, or by default until it is stopped. <c>MoveBy</c> and <c>TurnBy</c> continue from the end of the
    /// previous repetition.
    /// </summary>
    public Tween Repeat(int times = -1)
    {
        rounds = times;
        return this;
    }

    /// <summary>Lets the animation continue while the game is paused.</summary>
    public Tween InRealTime()
    {
        isInRealTime = true;
        return this;
    }

    /// <summary>Calls a method when the animation ends.</summary>
    public Tween Then(Action call)
    {
        ended += call;
        return this;
    }

    /// <summary>Starts another animation when this one ends. Returns the other animation, so that calls can be chained.</summary>
    public Tween Then(Tween other)
    {
        (other.previous, other.IsPaused) = (this, true);
        return next = other;
    }

    /// <summary>Stops the whole chain of animations.</summary>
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
