namespace Whale.Tests.Kit;

/// <summary>Tests what a scene does while another window has the focus.</summary>
public class UnfocusedSceneTests
{
    [Fact]
    public void The_background_stands_still()
    {
        var play = Play.Open(new HummingScene()); // shows only the usual background
        Assert.True(ChangesInThreeSeconds(play));

        play.World.ReportFocus(false);
        Assert.False(ChangesInThreeSeconds(play));
    }

    static bool ChangesInThreeSeconds(Play play)
    {
        // No other test may draw in the shared window between the two screenshots.
        lock (Display.WindowLock)
        {
            var before = play.Screenshot();
            var after = play.Wait(3).Screenshot();
            return !before.Pixels.SequenceEqual(after.Pixels);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_music_is_silent_even_if_the_game_continues(bool continuesInBackground)
    {
        var play = Play.Open(new HummingScene { ContinuesInBackground = continuesInBackground }).Wait(0.1f);
        Assert.True(SoundOfNextFrame(play) > 0);

        play.World.ReportFocus(false);
        var timeWithoutFocus = play.World.Time.Now;
        Assert.Equal(0, SoundOfNextFrame(play));
        var hasContinued = play.World.Time.Now > timeWithoutFocus;
        Assert.Equal(continuesInBackground, hasContinued);
    }

    /// <summary>Plays a frame, and returns the last sample of its sound. The first ones still fade in or out.</summary>
    static float SoundOfNextFrame(Play play)
    {
        var samples = new float[1000];
        play.Frames(1).World.Sound.Mix(samples);
        return samples[^1];
    }

    sealed class HummingScene : GameScene
    {
        public bool ContinuesInBackground { get; init; }

        protected override bool RunsInBackground => ContinuesInBackground;
        protected override SoundClip Music { get; } = new("Hum", [.. Enumerable.Repeat(0.5f, SoundClip.Rate)]);
        protected override void Build() { }
    }
}
