namespace Whale.Tests.Engine;

public class SoundTests
{
    const float Second = 1;

    readonly SoundClip half = Steady(0.5f, Second / 2);
    readonly SoundClip longer = Steady(0.5f, 2 * Second);
    readonly Play play = Play.Scene(scene => scene.AddChild("source").Add<SoundSource>());

    SoundSource Source => play.Get<SoundSource>();
    Sound Sound => play.World.Sound;

    /// <summary>Returns a clip with a constant level, so that the output depends only on the volume.</summary>
    static SoundClip Steady(float level, float seconds) =>
        new("steady", Enumerable.Repeat(level, (int)(seconds * SoundClip.Rate)).ToArray());

    /// <summary>Plays for this many seconds and returns the samples that reached the speaker.</summary>
    List<float> Hear(float seconds)
    {
        var heard = new List<float>();
        var buffer = new float[SoundClip.Rate / 60];
        for (var frame = 0; frame < MathF.Round(seconds * 60); frame++)
        {
            play.Frames(1);
            Sound.Mix(buffer);
            heard.AddRange(buffer);
        }
        return heard;
    }

    float Loudness() => Hear(0.1f)[^1];

    [Theory]
    [InlineData(1, 1, 30)]
    [InlineData(2, 1, 15)]
    [InlineData(1, 0, 30)]
    public void A_clip_plays_for_its_own_length_at_any_time_scale(float pitch, float timeScale, int frames)
    {
        play.World.Time.Scale = timeScale;
        Source.Clip = half;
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
        Source.Clip = longer;
        Source.Play();
        play.Wait(0.5f);
        Source.Pause();
        play.Wait(0.6f);
        Assert.False(Source.IsPlaying);

        Source.Resume();
        Assert.Equal(0.5f, Source.Position, 4);
        play.Wait(0.25f);
        Assert.Equal(0.75f, Source.Position, 4);
        Source.Play();
        Assert.Equal(0, Source.Position);
    }

    [Fact]
    public void A_loop_repeats_until_it_is_stopped_or_hidden()
    {
        Source.Clip = half;
        Source.Loops = Source.PlaysWhenShown = true;
        Source.Play();
        play.Wait(5.2f);
        Assert.Equal(0.2f, Source.Position, 3);
        Source.Node.Hide();
        Assert.False(Source.IsPlaying);
        Source.Node.Show();
        Assert.True(Source.IsPlaying);
        Source.Clip = longer;
        Assert.False(Source.IsPlaying);
    }

    [Fact]
    public void All_volumes_are_multiplied()
    {
        Source.Clip = longer;
        Source.Volume = 0.5f;
        Source.Play();
        Assert.Equal(0.25f, Loudness(), 4);
        Sound.Effects.FadeTo(0.5f, seconds: 1);
        Hear(0.5f);
        Assert.Equal(0.25f * 0.7f, Loudness(), 1e-4f);
        Sound.Volume = 0;
        Assert.Equal(0, Loudness());
        Sound.Volume = 1;
        Source.IsMuted = true;
        Assert.Equal(0, Loudness());
    }

    [Fact]
    public void No_change_of_sound_clicks_or_is_too_loud()
    {
        Source.Clip = longer;
        Source.Loops = true;
        var heard = new List<float>();
        foreach (var act in (Action[])[
            Source.Play, Source.Pause, Source.Resume, () => Source.Position = 1,
            () => Source.Volume = 0.1f, () => Source.Volume = 1,
            () => Sound.IsPaused = true, () => Sound.IsPaused = false, () => Sound.Play(half), () => Sound.PlayMusic(longer),
            () => Sound.Play(Steady(1, 0.1f)), Source.Stop, Sound.StopMusic])
        {
            act();
            heard.AddRange(Hear(0.2f));
        }
        Assert.Equal(0.9f, heard.Max(), 1e-4f);
        Assert.InRange(heard.Zip(heard.Skip(1), (value, next) => MathF.Abs(next - value)).Max(), 0, 0.02f);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.05f)]
    public void Repeating_a_sound_doesnt_make_it_louder(float pause)
    {
        for (var i = 0; i < 10; i++)
        {
            Sound.Play(longer, 0.5f);
            Hear(pause);
        }
        Assert.Equal(0.25f, Loudness(), 4);
    }

    [Fact]
    public void Each_repetition_of_a_sound_has_a_slightly_different_pitch()
    {
        var rising = new SoundClip("rising", Enumerable.Range(0, SoundClip.Rate).Select(i => i * 1e-5f).ToArray()) { PitchVariation = 0.02f };
        var heard = Enumerable.Range(0, 8).Select(_ =>
        {
            Sound.Play(rising);
            var reached = Hear(0.5f)[^1] / (0.5f * SoundClip.Rate * 1e-5f);
            Hear(0.5f);
            return MathF.Round(reached, 3);
        }).ToList();
        Assert.All(heard, speed => Assert.InRange(speed, 0.98f, 1.02f));
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.True(MathF.Abs(pair.First - pair.Second) > 0.01f));
    }

    [Fact]
    public void A_tune_is_generated_again_only_after_its_memory_was_freed()
    {
        var made = 0;
        var tune = new SoundClip("tune", 30, () => { made++; return new float[30 * SoundClip.Rate]; });
        Sound.PlayMusic(tune);
        while (made == 0) Hear(0.1f);
        Hear(0.1f);
        GC.Collect();
        Assert.NotEmpty(tune.Samples);
        Assert.Equal(1, made);
        Sound.PlayMusic(half);
        Hear(2);
        GC.Collect();
        Assert.NotEmpty(tune.Samples);
        Assert.Equal(2, made);
    }

    [Fact]
    public void A_tune_is_freed_if_its_scene_is_left_before_the_tune_is_ready()
    {
        using var isLeft = new ManualResetEventSlim();
        WeakReference? samples = null;
        var tune = new SoundClip("tune", 30, () =>
        {
            isLeft.Wait();
            var made = new float[30 * SoundClip.Rate];
            samples = new(made);
            return made;
        });
        Sound.PlayMusic(tune);
        Hear(0.1f);
        Sound.PlayMusic(half);
        Hear(2);
        isLeft.Set();
        Assert.True(SpinWait.SpinUntil(() => samples != null && IsFreed(), Play.Patience));
        GC.KeepAlive(tune);

        bool IsFreed()
        {
            GC.Collect();
            return !samples.IsAlive;
        }
    }

    [Fact]
    public void Mixing_allocates_no_memory()
    {
        const int times = 2000, smallestObject = 24;
        for (var i = 0; i < 20; i++) Sound.Play(Steady(0.01f, 1));
        var buffer = new float[20];
        play.Frames(1);
        Sound.Mix(buffer);
        Assert.True(buffer[^1] > 0);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < times; i++) Sound.Mix(buffer);
        // The runtime itself may allocate a little memory. But if each call created an object, the total would exceed this limit.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, times * smallestObject - 1);
    }

    [Fact]
    public void A_scene_change_stops_sounds_and_resets_volumes_except_on_kept_nodes()
    {
        var kept = Source;
        kept.Node.KeepInGame();
        kept.Clip = longer;
        kept.Play();
        var left = play.World.SceneRoot.AddChild("left").Add<SoundSource>();
        left.Clip = longer;
        left.Play();
        Sound.Play(longer);
        Sound.Volume = 0.2f;
        Sound.Effects.FadeTo(0.1f);

        play.World.Reload();

        Assert.Equal(0.5f, Hear(1)[^1], 4);
        Assert.True(kept.IsPlaying);
        Sound.IsPaused = true;
        play.World.Load("MainScene");
        Assert.Equal(0, Hear(1)[^1]);
        Assert.False(Sound.IsPaused);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Leaving_a_muted_scene_makes_no_sound(float volume, bool isPaused)
    {
        Sound.PlayMusic(longer);
        (Sound.Volume, Sound.IsPaused) = (volume, isPaused);
        Hear(0.1f);
        play.World.Reload();
        Assert.Equal(0, Hear(1).Max());
    }

    [Fact]
    public void A_scene_that_mutes_itself_at_its_start_is_never_heard()
    {
        var world = new World([new("Silent", "Game", () => new Silent(longer))]);
        world.Load("Silent");
        var heard = new float[SoundClip.Rate / 10];
        for (var frame = 0; frame < 3; frame++)
        {
            world.Step();
            world.Sound.Mix(heard);
            Assert.Equal(0, heard.Max());
        }
    }

    [Fact]
    public void Music_continues_if_the_next_scene_plays_the_same_tune()
    {
        var rising = new SoundClip("rising", Enumerable.Range(0, 10 * SoundClip.Rate).Select(i => i * 1e-6f).ToArray());
        Sound.PlayMusic(rising);
        Hear(1);
        play.World.Reload();
        Hear(0.1f);
        Sound.PlayMusic(rising);
        Assert.Equal(2.1f * SoundClip.Rate * 1e-6f, Hear(1)[^1], 3);
    }

    sealed class Silent(SoundClip music) : Scene
    {
        protected override void Build()
        {
            World.Sound.PlayMusic(music);
            Add<Switch>();
        }
    }

    sealed class Switch : Component
    {
        protected override void OnStart() => Sound.Volume = 0;
    }
}
