namespace Whale.App;

/// <summary>A clock that always starts on the same day and advances with the frames of a world.</summary>
sealed class SteadyClock(GameTime time) : TimeProvider
{
    static readonly DateTimeOffset Start = new(2026, 6, 1, 8, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Start.AddSeconds(time.RealNow);
}
