namespace Whale.Kit;

/// <summary>
/// An animation. It starts in the next frame. If its target is destroyed, it stops without calling the methods passed to <c>Then</c>. A
/// coroutine can wait for its end: <c>yield return ball.MoveToLocal(goal, 1);</c>
/// </summary>
public sealed class Tween
{
    /// <summary>A repetition ends up to this many seconds early, because sums of frame times aren't exact.</summary>
    const double Tolerance = 1e-4;

    readonly Entity target;
    readonly float duration;

    /// <summary>Creates the method <see cref="update"/> when the animation starts.</summary>
    readonly Func<Action<float>> createUpdate;

    readonly bool isRelative;
    readonly bool isTemporary;

    /// <summary>Updates the target, given the eased progress. Null until the animation has started.</summary>
    Action<float>? update;

    Func<float, float> ease = Kit.Ease.Out;

    /// <summary>Seconds since the current repetition began. Negative during a delay.</summary>
    double time;

    /// <summary>Number of repetitions that are left. A negative number never reaches 0, so the animation repeats forever.</summary>
    int repetitionsLeft = 1;

    bool isPingPong;
    bool isInRealTime;
    Action? ended;

    // The neighbours in a chain of animations.
    Tween? previous;
    Tween? next;

    /// <param name="createUpdate">
    /// Called when the animation starts. Returns a method that updates the target, given the animation's progress from 0 to 1.
    /// </param>
    /// <param name="isRelative">Whether each repetition continues where the previous one has ended.</param>
    /// <param name="isTemporary">Whether stopping the animation early restores the target's original state.</param>
    internal Tween(Entity target, float duration, Func<Action<float>> createUpdate, bool isRelative = false, bool isTemporary = false)
    {
        this.target = target;
        this.duration = MathF.Max(duration, 0.001f);
        this.createUpdate = createUpdate;
        this.isRelative = isRelative;
        this.isTemporary = isTemporary;
    }

    public bool IsPaused { get; set; }

    /// <summary>Whether the animation has ended or was stopped.</summary>
    public bool IsOver { get; private set; }

    /// <summary>
    /// Number of the game frame in which the animation was created. If it waited for another animation, this is the frame in which the
    /// other one ended. The animation first advances in the next frame.
    /// </summary>
    internal int FrameToSkip { get; set; }

    /// <summary>Sets how the speed changes during the animation. By default, it slows down towards the end.</summary>
    public Tween Ease(Func<float, float> curve)
    {
        ease = curve;
        return this;
    }

    /// <summary>Starts the animation this many seconds later.</summary>
    public Tween Delay(float seconds)
    {
        time = -seconds;
        return this;
    }

    /// <summary>Plays the animation forwards and then backwards. Both together count as one repetition.</summary>
    public Tween PingPong()
    {
        isPingPong = true;
        return this;
    }

    /// <summary>
    /// Plays the animation this many times, or by default until it is stopped. <c>MoveBy</c> and <c>TurnBy</c> continue from the end of the
    /// previous repetition.
    /// </summary>
    public Tween Repeat(int times = -1)
    {
        repetitionsLeft = times;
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

    /// <summary>
    /// Lets another animation wait until this one has ended. Returns the waiting animation, so that calls can be chained.
    /// </summary>
    public Tween ThenStart(Tween waiting)
    {
        waiting.previous = this;
        waiting.IsPaused = true;
        next = waiting;
        return waiting;
    }

    /// <summary>
    /// Stops the whole chain of animations, without calling the methods passed to <c>Then</c>. If this animation has already ended, nothing
    /// happens, even if the next one is still running.
    /// </summary>
    public void Stop()
    {
        if (IsOver) return;
        IsOver = true; // comes first, because the neighbours in the chain call this method again
        if (isTemporary) update?.Invoke(0);
        previous?.Stop();
        next?.Stop();
    }

    public static implicit operator Wait(Tween tween) => Wait.While(() => !tween.IsOver && tween.target);

    /// <summary>Seconds of one repetition.</summary>
    float RepetitionSeconds => isPingPong ? duration * 2 : duration;

    /// <summary>Returns whether the animation's target is this node or one of its components.</summary>
    internal bool HasTarget(Node node) => target == node || (target is Component component && component.Node == node);

    internal void Advance(GameTime clock)
    {
        if (!target) Stop();
        if (IsOver || IsPaused || FrameToSkip == clock.Frame) return;
        time += isInRealTime ? clock.RealDelta : clock.Delta;
        var isDelayed = time + Tolerance < 0;
        if (isDelayed) return;

        update ??= createUpdate();
        while (time + Tolerance >= RepetitionSeconds)
        {
            // Sets the exact final state, which the last frame usually misses. A ping-pong animation ends where it began.
            var finalProgress = isPingPong ? 0 : 1;
            update(finalProgress);
            repetitionsLeft--;
            if (repetitionsLeft == 0)
            {
                End(clock.Frame);
                return;
            }

            time -= RepetitionSeconds;
            if (isRelative) update = createUpdate();
        }

        // A ping-pong animation takes twice its duration. In the second half, the progress falls from 1 to 0.
        var durationsPassed = (float)Math.Max(0, time) / duration;
        var isOnWayBack = durationsPassed > 1;
        var progress = isOnWayBack ? 2 - durationsPassed : durationsPassed;
        update(ease(progress));
    }

    void End(int frame)
    {
        IsOver = true;
        if (next != null)
        {
            next.IsPaused = false;
            next.FrameToSkip = frame;
        }
        ended?.Invoke();
    }
}
