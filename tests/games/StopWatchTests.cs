using Whale.TapGames.StopWatch;

namespace Whale.Tests.Games;

public class StopWatchTests
{
    /// <summary>Number of frames in ten seconds, the target time.</summary>
    const int TargetFrames = 600;

    readonly Play play = Play.Open(new StopWatchScene());

    /// <summary>The ten-second challenge.</summary>
    ShiMiaoTiaoZhan Game => play.Get<ShiMiaoTiaoZhan>();

    [Fact]
    public void A_stop_at_exactly_ten_seconds_wins()
    {
        play.Tap("开始");
        StopAfter(TargetFrames);
        Assert.Contains("10.0000", play.Texts);

        play.Wait(1.6f).Tap("再玩一次");
        Assert.Contains("00.0000", play.Texts);
    }

    [Fact]
    public void A_miss_by_one_frame_is_reported_and_can_be_repeated()
    {
        play.Tap("开始");
        StopAfter(TargetFrames - 1);
        Assert.Contains("09.9833", play.Texts);
        Assert.Contains("早了 0.02 秒", play.Texts);

        // The start button stays disabled while the result of this try is shown, for 1.65 seconds.
        play.Tap(Game.startTimerBtn).Wait(1.4f);
        Assert.Contains("09.9833", play.Texts);
        play.Wait(0.4f);
        Assert.Contains("00.0000", play.Texts);

        StopAfter(TargetFrames + 1);
        Assert.Contains("10.0167", play.Texts);
        Assert.Contains("晚了 0.02 秒", play.Texts);
        play.Wait(1.8f);
        Assert.Contains("00.0000", play.Texts);
    }

    [Fact]
    public void The_space_key_starts_the_watch_and_stops_it_at_the_visible_time()
    {
        play.Tap("开始");
        play.Tap(Key.Space).Wait(3);
        var visibleTime = Game.timerText.Text;
        play.Tap(Key.Space);
        Assert.Equal(visibleTime, Game.timerText.Text);
        Assert.False(Game.isTiming);
    }

    /// <summary>Starts the stopwatch, and stops it after this many frames.</summary>
    void StopAfter(int frames)
    {
        play.Tap(Game.startTimerBtn); // The stopwatch already counts the last frame of this tap.
        play.Frames(frames - 1);
        play.Tap(Game.stopTimerBtn);
    }

    /// <summary>The child scores a point for each stop between 9.5 and 10.5 seconds. Exact hits don't count, but they are rare.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial() =>
        new(play.Tap("开始"), Act: Stop, Score: () => Game.FailedTimes.Count(seconds => Math.Abs(seconds - 10) < 0.5));

    void Stop(SimulatedChild child)
    {
        if (!Game.isTiming) child.Tap(Game.startTimerBtn);
        else if (Game.elapsedTime + child.Reaction >= 10) child.Tap(Game.stopTimerBtn);
    }
}
