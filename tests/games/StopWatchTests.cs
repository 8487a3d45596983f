using Whale.TapGames.StopWatch;

namespace Whale.Tests.Games;

public class StopWatchTests
{
    /// <summary>Number of frames in ten seconds, the target time.</summary>
    const int TargetFrames = 10 * World.UpdateRate;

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

    /// <summary>Starts the stopwatch, and stops it after this many frames.</summary>
    void StopAfter(int frames)
    {
        play.Tap(Game.startTimerBtn);
        const int framesSinceStart = 1; // The stopwatch has already counted the last frame of the tap.
        play.Frames(frames - framesSinceStart);
        play.Tap(Game.stopTimerBtn);
    }

    /// <summary>On most displays, ten seconds aren't a whole number of frames.</summary>
    [Theory]
    [InlineData(59.95)]
    [InlineData(60.02)]
    [InlineData(143.98)]
    public void The_watch_can_be_stopped_at_ten_seconds_on_any_display(double refreshRate)
    {
        play.Tap("开始");
        PressSpace();
        while (Game.timerText.Text != "10.0000" && Game.elapsedTime < 10.1) NextFrame();
        Assert.Equal("10.0000", Game.timerText.Text);
        PressSpace();
        Assert.Contains("正好十秒！", play.Texts);

        void PressSpace()
        {
            play.World.Input.Press(Key.Space);
            NextFrame();
            play.World.Input.Release(Key.Space);
        }

        void NextFrame() => play.Frame(1 / refreshRate);
    }

    [Theory]
    [InlineData(-1, "09.9833", "早了 0.02 秒")] // too early
    [InlineData(1, "10.0167", "晚了 0.02 秒")] // too late
    public void A_miss_by_one_frame_is_reported(int missedFrames, string time, string message)
    {
        play.Tap("开始");
        StopAfter(TargetFrames + missedFrames);
        Assert.Contains(time, play.Texts);
        Assert.Contains(message, play.Texts);
        play.Wait(1.8f);
        Assert.Contains("00.0000", play.Texts);
    }

    [Fact]
    public void After_a_miss_the_next_try_can_start_when_the_result_has_been_shown()
    {
        play.Tap("开始");
        StopAfter(TargetFrames - 1);

        // The result is shown for 1.65 seconds. In this time, the start button has no effect.
        play.Tap(Game.startTimerBtn).Wait(1.4f);
        Assert.Contains("09.9833", play.Texts);
        play.Wait(0.4f);
        Assert.Contains("00.0000", play.Texts);

        StopAfter(TargetFrames + 1);
        Assert.Contains("10.0167", play.Texts);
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

    /// <summary>The child scores a point for each stop between 9.5 and 10.5 seconds. Exact hits don't count, but they are rare.</summary>
    [UsedByTestsOfAllGames]
    internal GameTrial StartTrial()
    {
        return new(play.Tap("开始"), Act: StartAndStop, Score: () => Game.FailedTimes.Count(IsClose));

        static bool IsClose(double seconds) => Math.Abs(seconds - 10) < 0.5;
    }

    void StartAndStop(SimulatedChild child)
    {
        if (!Game.isTiming) child.Tap(Game.startTimerBtn);
        else if (Game.elapsedTime + child.Reaction >= 10) child.Tap(Game.stopTimerBtn);
    }
}
