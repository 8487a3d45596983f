namespace Whale.Engine;

/// <summary>Finds out which presses nobody saw, from those that the system tells of and those that were seen, each sooner or later.</summary>
public sealed class UnseenPresses
{
    /// <summary>
    /// Those that weren't seen yet; -1 from when one was seen until the system tells of it. Never less, since the system may not tell of
    /// all, such as those of a finger on the display.
    /// </summary>
    int waiting;

    /// <summary>How many of those that the system told of before are over by now.</summary>
    /// <param name="told">How many it tells of since the last time.</param>
    /// <param name="isSeen">Whether one was seen since the last time.</param>
    public int Count(int told, bool isSeen)
    {
        var (missed, fresh) = (Math.Max(0, waiting), told + Math.Min(0, waiting));
        if (isSeen && missed > 0) missed--;
        else if (isSeen) fresh--;
        waiting = Math.Max(-1, fresh);
        return missed;
    }
}
