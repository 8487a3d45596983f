namespace Whale.Tests.Engine;

public class SoundTests
{
    /// <summary>Level of the test clips.</summary>
    const float ClipLevel = 0.5f;

    readonly SoundClip halfSecondClip = ConstantClip(ClipLevel, seconds: 0.5f);
    readonly SoundClip twoSecondClip = ConstantClip(ClipLevel, seconds: 2);
    readonly Play play = Play.Scene(scene => scene.AddChild("source").Add<SoundSource>());

    SoundSource Source => play.Get<SoundSource>();
    Sound Sound => play.World.Sound;

    /// <summary>Returns a clip with a constant level, so that the output depends only on the volume.</summary>
    static SoundClip ConstantClip(float level, float seconds)
    {
        var samples = new float[(int)(seconds * SoundClip.Rate)];
        Array.Fill(samples, level);
        return new("constant", samples);
    }

    /// <summary>
    /// Returns a clip whose level rises by the same amount with each sample, so that the output shows the position in the clip.
    /// </summary>
    static SoundClip RisingClip(float levelPerSample, int seconds, float pitchVariation = 0)
    {
        var samples = Enumerable.Range(0, seconds * SoundClip.Rate).Select(index => index * levelPerSample);
        return new("rising", samples.ToArray()) { PitchVariation = pitchVariation };
    }

    /// <summary>Plays for this many seconds and returns the samples that reached the speaker.</summary>
    List<float> Listen(float seconds)
    {
        const int frameRate = 60;
        var output = new List<float>();
        var buffer = new float[SoundClip.Rate / frameRate];
        var frames = MathF.Round(seconds * frameRate);
        for (var frame = 0; frame < frames; frame++)
        {
            play.Frames(1);
            Sound.Mix(buffer);
            output.AddRange(buffer);
        }
        return output;
    }

    /// <summary>Plays for a moment, so that the volume has stopped changing, and returns the level.</summary>
    float CurrentLevel() => Listen(0.1f)[^1];

    // ---- Sources ----

    [Theory]
    [InlineData(1, 1, 30)]
    [InlineData(2, 1, 15)]
    [InlineData(1, 0, 30)]
    public void A_clip_plays_for_its_own_length_at_any_time_scale(float pitch, float timeScale, int frames)
    {
        play.World.Time.Scale = timeScale;
        Source.Clip = halfSecondClip;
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
        Source.Clip = twoSecondClip;
        Source.Play();
        play.Wait(0.5f);
        Source.Pause();
        play.Wait(0.6f);
        Assert.False(Source.IsPlaying);

        Source.Resume();
        Assert.Equal(0.5f, Source.Position, 1e-4f);
        play.Wait(0.25f);
        Assert.Equal(0.75f, Source.Position, 1e-4f);
        Source.Play();
        Assert.Equal(0, Source.Position);
    }

    [Fact]
    public void A_loop_repeats_until_it_is_stopped_or_hidden()
    {
        Source.Clip = halfSecondClip;
        Source.Loops = true;
        Source.PlaysWhenShown = true;
        Source.Play();
        play.Wait(5.2f);
        Assert.Equal(0.2f, Source.Position, 1e-3f);

        Source.Node.Hide();
        Assert.False(Source.IsPlaying);
        Source.Node.Show();
        Assert.True(Source.IsPlaying);
        Source.Clip = twoSecondClip;
        Assert.False(Source.IsPlaying);
    }

    // ---- Volume ----

    [Fact]
    public void All_volumes_are_multiplied()
    {
        Source.Clip = twoSecondClip;
        Source.Volume = 0.5f;
        Source.Play();
        Assert.Equal(ClipLevel * 0.5f, CurrentLevel(), 1e-4f);

        // CurrentLevel plays for another 0.1 seconds. After 0.6 of 1 second, the volume of the group has fallen from 1 to 0.7.
        Sound.Effects.FadeTo(0.5f, seconds: 1);
        Listen(0.5f);
        Assert.Equal(ClipLevel * 0.5f * 0.7f, CurrentLevel(), 1e-4f);

        Sound.Volume = 0;
        Assert.Equal(0, CurrentLevel());
        Sound.Volume = 1;
        Source.IsMuted = true;
        Assert.Equal(0, CurrentLevel());
    }

    [Fact]
    public void No_change_of_sound_clicks_or_is_too_loud()
    {
        const float limiterLevel = 0.9f;
        const float maxInaudibleStep = 0.02f;
        Action[] changes =
        [
            Source.Play,
            Source.Pause,
            Source.Resume,
            () => Source.Position = 1,
            () => Source.Volume = 0.1f,
            () => Source.Volume = 1,
            () => Sound.IsPaused = true,
            () => Sound.IsPaused = false,
            () => Sound.Play(halfSecondClip),
            () => Sound.PlayMusic(twoSecondClip),
            () => Sound.Play(ConstantClip(level: 1, seconds: 0.1f)),
            Source.Stop,
            Sound.StopMusic,
        ];
        Source.Clip = twoSecondClip;
        Source.Loops = true;
        var output = new List<float>();
        foreach (var change in changes)
        {
            change();
            output.AddRange(Listen(0.2f));
        }

        Assert.Equal(limiterLevel, output.Max(), 1e-4f);
        var steps = output.Zip(output.Skip(1), (level, nextLevel) => MathF.Abs(nextLevel - level));
        Assert.InRange(steps.Max(), 0, maxInaudibleStep);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.05f)]
    public void Repeating_a_sound_doesnt_make_it_louder(float pause)
    {
        for (var i = 0; i < 10; i++)
        {
            Sound.Play(twoSecondClip, volume: 0.5f);
            Listen(pause);
        }
        Assert.Equal(ClipLevel * 0.5f, CurrentLevel(), 1e-4f);
    }

    [Fact]
    public void Each_repetition_of_a_sound_has_a_slightly_different_pitch()
    {
        const float levelPerSample = 1e-5f;
        const float levelAfterHalfASecond = 0.5f * SoundClip.Rate * levelPerSample;
        const float variation = 0.02f;
        const float tolerance = 5e-4f;
        var clip = RisingClip(levelPerSample, seconds: 1, variation);
        var pitches = new List<float>();
        for (var i = 0; i < 8; i++)
        {
            Sound.Play(clip);
            var reachedLevel = Listen(0.5f)[^1];
            pitches.Add(reachedLevel / levelAfterHalfASecond);
            Listen(0.5f);
        }

        Assert.All(pitches, pitch => Assert.InRange(pitch, 1 - variation - tolerance, 1 + variation + tolerance));
        // The pitches aren't random: each is chosen far from the one before.
        var differences = pitches.Zip(pitches.Skip(1), (pitch, nextPitch) => MathF.Abs(nextPitch - pitch));
        Assert.All(differences, difference => Assert.True(difference > 0.01f));
    }

    // ---- Memory ----

    [Fact]
    public void A_tune_is_generated_again_only_after_its_memory_was_freed()
    {
        var generatedCount = 0;
        var tune = new SoundClip("tune", length: 30, () =>
        {
            generatedCount++;
            return new float[30 * SoundClip.Rate];
        });
        Sound.PlayMusic(tune);
        while (generatedCount == 0) Listen(0.1f);
        Listen(0.1f);
        GC.Collect();
        Assert.NotEmpty(tune.Samples); // would generate the tune again if it had been freed
        Assert.Equal(1, generatedCount);

        Sound.PlayMusic(halfSecondClip);
        Listen(2); // The tune fades out.
        GC.Collect();
        // Reading the samples generates the tune again.
        Assert.NotEmpty(tune.Samples);
        Assert.Equal(2, generatedCount);
    }

    [Fact]
    public void A_tune_is_freed_if_its_scene_is_left_before_the_tune_is_ready()
    {
        using var isTuneReplaced = new ManualResetEventSlim();
        WeakReference? samplesReference = null;
        var tune = new SoundClip("tune", length: 30, () =>
        {
            isTuneReplaced.Wait();
            var samples = new float[30 * SoundClip.Rate];
            samplesReference = new(samples);
            return samples;
        });
        Sound.PlayMusic(tune);
        Listen(0.1f);
        Sound.PlayMusic(halfSecondClip);
        Listen(2); // The tune fades out.
        isTuneReplaced.Set();
        Assert.True(SpinWait.SpinUntil(() => samplesReference != null && IsFreed(), Play.Patience));
        GC.KeepAlive(tune); // Otherwise the samples would be freed together with the clip.

        bool IsFreed()
        {
            GC.Collect();
            return !samplesReference.IsAlive;
        }
    }

    [Fact]
    public void Mixing_allocates_no_memory()
    {
        const int mixCount = 2000;
        const int smallestObjectSize = 24;
        for (var i = 0; i < 20; i++) Sound.Play(ConstantClip(0.01f, seconds: 1));
        var buffer = new float[20];
        play.Frames(1);
        Sound.Mix(buffer);
        Assert.True(buffer[^1] > 0);

        var bytesBefore = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < mixCount; i++) Sound.Mix(buffer);
        var allocatedBytes = GC.GetAllocatedBytesForCurrentThread() - bytesBefore;
        // The runtime itself may allocate a little memory. But if each call created an object, the total would exceed this limit.
        Assert.InRange(allocatedBytes, 0, mixCount * smallestObjectSize - 1);
    }

    // ---- Scene changes ----

    [Fact]
    public void A_scene_change_stops_sounds_and_resets_volumes_except_on_kept_nodes()
    {
        var keptSource = Source;
        keptSource.Node.KeepInGame();
        keptSource.Clip = twoSecondClip;
        keptSource.Play();
        var otherSource = play.World.SceneRoot.AddChild("other").Add<SoundSource>();
        otherSource.Clip = twoSecondClip;
        otherSource.Play();
        Sound.Play(twoSecondClip);
        Sound.Volume = 0.2f;
        Sound.Effects.FadeTo(0.1f);

        play.World.Reload();
        Assert.Equal(ClipLevel, Listen(1)[^1], 1e-4f);
        Assert.True(keptSource.IsPlaying);

        // The main screen doesn't belong to the game, so even the kept node is destroyed.
        Sound.IsPaused = true;
        play.World.Load("MainScene");
        Assert.Equal(0, Listen(1)[^1]);
        Assert.False(Sound.IsPaused);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Leaving_a_muted_scene_makes_no_sound(float volume, bool isPaused)
    {
        Sound.PlayMusic(twoSecondClip);
        Sound.Volume = volume;
        Sound.IsPaused = isPaused;
        Listen(0.1f);
        play.World.Reload();
        Assert.Equal(0, Listen(1).Max());
    }

    [Fact]
    public void A_scene_that_mutes_itself_at_its_start_is_never_heard()
    {
        var world = new World([new("Silent", "Game", () => new SilentScene(twoSecondClip))]);
        world.Load("Silent");
        var buffer = new float[SoundClip.Rate / 10];
        for (var frame = 0; frame < 3; frame++)
        {
            world.Step();
            world.Sound.Mix(buffer);
            Assert.Equal(0, buffer.Max());
        }
    }

    sealed class SilentScene(SoundClip music) : Scene
    {
        protected override void Build()
        {
            World.Sound.PlayMusic(music);
            Add<Muter>();
        }
    }

    sealed class Muter : Component
    {
        protected override void OnStart() => Sound.Volume = 0;
    }

    [Fact]
    public void Music_continues_if_the_next_scene_plays_the_same_tune()
    {
        const float levelPerSample = 1e-6f;
        var tune = RisingClip(levelPerSample, seconds: 10);
        Sound.PlayMusic(tune);
        Listen(1);
        play.World.Reload();
        Listen(0.1f);
        Sound.PlayMusic(tune);
        var level = Listen(1)[^1];
        // The level shows that the tune has played for all 2.1 seconds without a break.
        Assert.Equal(2.1f * SoundClip.Rate * levelPerSample, level, 1e-3f);
    }
}
