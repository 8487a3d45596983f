namespace Whale.Frame;

/// <summary>
/// Counts the seconds in which a child trains. A second counts if the app is in front, and if the child has either done something within
/// the last minute or is watching something that moves. Watching counts for at most half an hour after the last input, because an exercise
/// or a film may stay open over night.
/// </summary>
sealed class TrainingClock(World world)
{
    /// <summary>The time stands still after this many seconds in which the child has neither done nor watched anything.</summary>
    const int MaxIdleSeconds = 60;

    /// <summary>
    /// The time stands still after this many seconds without input, even while something moves. This is as long as the usual daily time of
    /// a category, so that a child who only watches can reach the day's target.
    /// </summary>
    const int MaxSecondsWithoutInput = 30 * 60;

    /// <summary>Time since the last full second.</summary>
    double fractionOfSecond;

    /// <summary>Seconds since the child last did or watched something.</summary>
    int idleSeconds;

    int secondsWithoutInput;

    /// <summary>Time of the last frame on the computer's clock, which also shows how long the computer has slept.</summary>
    DateTimeOffset lastFrameTime = world.Clock.GetUtcNow();

    bool IsStopped => !world.IsFocused || world.Time.Scale == 0;

    /// <summary>
    /// Call this in each frame. Returns whether a second of training has become full. No frame lasts longer than a second.
    /// </summary>
    public bool Advance()
    {
        AddSleep();
        if (world.Input.HasNewActivity)
        {
            idleSeconds = 0;
            secondsWithoutInput = 0;
        }
        if (IsStopped) return false;

        fractionOfSecond += world.Time.RealDelta;
        if (fractionOfSecond < 1) return false;
        fractionOfSecond--;

        if (world.IsChildWatching) idleSeconds = 0;
        var isTraining = idleSeconds < MaxIdleSeconds && secondsWithoutInput < MaxSecondsWithoutInput;
        idleSeconds++;
        secondsWithoutInput++;
        return isTraining;
    }

    /// <summary>
    /// Counts the time for which the computer has slept as time without input. Whoever opens the laptop again may not be the child.
    /// </summary>
    void AddSleep()
    {
        var now = world.Clock.GetUtcNow();
        var secondsSinceLastFrame = (int)(now - lastFrameTime).TotalSeconds; // 0 if the computer hasn't slept
        lastFrameTime = now;
        // If the clock was set back, the number is negative.
        secondsWithoutInput += Math.Max(0, secondsSinceLastFrame);
    }
}
