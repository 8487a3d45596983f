namespace Whale.Frame;

/// <summary>
/// Counts the seconds in which a child trains. A second counts if the app is in front, and if the child has either done something within
/// the last minute or is watching something that moves.
/// </summary>
sealed class TrainingClock(World world)
{
    /// <summary>The time stands still after this many seconds in which the child has neither done nor watched anything.</summary>
    const int MaxIdleSeconds = 60;

    /// <summary>Time since the last full second.</summary>
    double fractionOfSecond;

    /// <summary>Seconds since the child last did or watched something.</summary>
    int idleSeconds;

    bool IsStopped => !world.IsFocused || world.Time.Scale == 0;

    bool IsChildWatching => world.FindAll<IWatched>().Exists(watched => watched.IsMoving);

    /// <summary>Call this in each frame. Returns the seconds of training that have become full in this frame.</summary>
    public int Advance()
    {
        if (world.Input.HasNewActivity) idleSeconds = 0;
        if (IsStopped) return 0;

        var trainedSeconds = 0;
        fractionOfSecond += world.Time.RealDelta;
        while (fractionOfSecond >= 1)
        {
            fractionOfSecond--;
            if (IsChildWatching) idleSeconds = 0;
            if (idleSeconds < MaxIdleSeconds) trainedSeconds++;
            idleSeconds++;
        }
        return trainedSeconds;
    }
}
