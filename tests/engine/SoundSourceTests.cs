namespace Whale.Tests.Engine;

public class SoundSourceTests
{
    readonly Play play = Play.Scene(scene => scene.AddChild("source").Add<SoundSource>());

    SoundSource Source => play.Get<SoundSource>();

    [Theory]
    [InlineData(1, 1, 30)]
    [InlineData(2, 1, 15)] // A doubled pitch halves the length.
    [InlineData(1, 0, 30)] // The sound continues while the game's time stands still.
    public void A_clip_plays_for_its_own_length_at_any_time_scale(float pitch, float timeScale, int frames)
    {
        play.World.Time.Scale = timeScale;
        Source.Clip = TestClips.HalfSecond;
        Source.Pitch = pitch;
        Source.Play();
        play.Frames(frames - 1);
        Assert.True(Source.IsPlaying);
        play.Frames(1);
        Assert.False(Source.IsPlaying);
        Assert.Equal(0, Source.Position);
    }

    [Fact]
    public void A_paused_clip_resumes_at_the_same_position()
    {
        Source.Clip = TestClips.TwoSeconds;
        Source.Play();
        play.Wait(0.5f);
        Source.Pause();
        play.Wait(0.6f);
        Assert.False(Source.IsPlaying);

        Source.Resume();
        Assert.Equal(0.5f, Source.Position, 1e-4f);
        play.Wait(0.25f);
        Assert.Equal(0.75f, Source.Position, 1e-4f);
    }

    [Fact]
    public void Play_starts_a_clip_again_from_its_beginning()
    {
        Source.Clip = TestClips.TwoSeconds;
        Source.Play();
        play.Wait(0.5f);
        Source.Play();
        Assert.Equal(0, Source.Position);
    }

    [Fact]
    public void A_loop_repeats()
    {
        Source.Clip = TestClips.HalfSecond;
        Source.Loops = true;
        Source.Play();
        play.Wait(5.2f); // 10 repetitions and 0.2 seconds
        Assert.Equal(0.2f, Source.Position, 1e-3f);
    }

    [Fact]
    public void A_hidden_source_stops_and_can_play_again_when_it_is_shown()
    {
        Source.Clip = TestClips.TwoSeconds;
        Source.PlaysWhenShown = true;
        Source.Play();
        Source.Node.Hide();
        Assert.False(Source.IsPlaying);
        Source.Node.Show();
        Assert.True(Source.IsPlaying);
    }

    [Fact]
    public void Another_clip_stops_the_previous_one()
    {
        Source.Clip = TestClips.HalfSecond;
        Source.Play();
        Source.Clip = TestClips.TwoSeconds;
        Assert.False(Source.IsPlaying);
    }
}
