namespace Whale.Kit;

/// <summary>
/// Something that changes by itself over some seconds. It begins with the next frame, and ends without a word when its target
/// or the scene does. A routine can wait for it: <c>yield return ball.MoveTo(goal, 1);</c>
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

    /// <param name="begin">Notes where the target stands, and returns what brings it a share of the way on.</param>
    /// <param name="isRelative">Each round begins where the last one ended, and not at the start again.</param>
    /// <param name="isTemporary">Nothing of it is left when it is stopped on its way.</param>
    internal Tween(Entity target, float duration, Func<Action<float>> begin, bool isRelative = false, bool isTemporary = false) =>
        (this.target, this.duration, this.begin, this.isRelative, this.isTemporary) = (target, MathF.Max(duration, 0.001f), begin, isRelative, isTemporary);

    public bool IsPaused { get; set; }
    public bool IsOver { get; private set; }

    /// <summary>The frame in which it was made or its turn came; it moves from the next one on.</summary>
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

    /// <summary>Goes back again in the same time, as a part of each round.</summary>
    public Tween PingPong()
    {
        swings = true;
        return this;
    }

    /// <summary>Without a number it repeats until it is stopped. What moves "by" something goes on from where it is.</summary>
    public Tween Repeat(int times = -1)
    {
        rounds = times;
        return this;
    }

    /// <summary>Goes on while the game's time stands still.</summary>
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

    /// <summary>Lets another one begin at the end of this one, and returns it, so that the chain can go on.</summary>
    public Tween Then(Tween other)
    {
        (other.previous, other.IsPaused) = (this, true);
        return next = other;
    }

    /// <summary>Leaves everything as it is now, but takes a pop or a shake back, and ends the whole chain. Nobody is called.</summary>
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
