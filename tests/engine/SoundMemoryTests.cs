namespace Whale.Tests.Engine;

/// <summary>
/// Tests that sounds use little memory. A tune is generated on a background thread when it is first played, and freed after it has faded
/// out.
/// </summary>
public class SoundMemoryTests
{
    const int TuneSeconds = 30;

    readonly Play play = Play.Scene(_ => { });

    Sound Sound => play.World.Sound;

    [Fact]
    public void A_tune_is_generated_again_only_after_its_memory_was_freed()
    {
        var generatedCount = 0;
        var tune = new SoundClip("tune", TuneSeconds, () =>
        {
            generatedCount++;
            return new float[TuneSeconds * SoundClip.Rate];
        });
        Sound.PlayMusic(tune);
        while (generatedCount == 0) play.Listen(0.1f);
        play.Listen(0.1f); // The music begins, which keeps the tune in memory.
        GC.Collect();
        Assert.NotEmpty(tune.Samples); // would generate the tune again if it had been freed
        Assert.Equal(1, generatedCount);

        PlayOtherMusicInstead();
        GC.Collect();
        Assert.NotEmpty(tune.Samples); // generates the tune again
        Assert.Equal(2, generatedCount);
    }

    [Fact]
    public void A_tune_is_freed_if_its_scene_is_left_before_the_tune_is_ready()
    {
        using var isTuneReplaced = new ManualResetEventSlim();
        WeakReference? samplesReference = null;
        var tune = new SoundClip("tune", TuneSeconds, () =>
        {
            isTuneReplaced.Wait();
            var samples = new float[TuneSeconds * SoundClip.Rate];
            samplesReference = new(samples);
            return samples;
        });
        Sound.PlayMusic(tune);
        play.Listen(0.1f);
        PlayOtherMusicInstead();
        isTuneReplaced.Set();
        // The samples are generated now, and have to be freed although the clip still exists.
        Assert.True(SpinWait.SpinUntil(() => samplesReference != null && IsFreed(), Play.Patience));
        GC.KeepAlive(tune); // Otherwise the samples would be freed together with the clip.

        bool IsFreed()
        {
            GC.Collect();
            return !samplesReference.IsAlive;
        }
    }

    void PlayOtherMusicInstead()
    {
        Sound.PlayMusic(TestClips.HalfSecond);
        play.Listen(2); // The tune fades out.
    }

    [Fact]
    public void Mixing_allocates_no_memory()
    {
        const int mixCount = 2000;
        const int smallestObjectSize = 24;
        for (var i = 0; i < 20; i++) Sound.Play(TestClips.Constant(0.01f, seconds: 1));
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
}
