using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>A sound that can be played, in mono with 44,100 samples per second.</summary>
public sealed class SoundClip
{
    public const int Rate = 44100;

    /// <summary>Clips shorter than this many seconds stay in memory. Longer ones can be freed once they no longer play.</summary>
    const float MaxCachedLength = 20;

    readonly Func<float[]> makeSamples;

    /// <summary>The samples, if they have been made and not freed since then. Also the lock for making them.</summary>
    readonly WeakReference<float[]?> samplesReference = new(null);

    /// <summary>Keeps the samples of a short clip from being freed.</summary>
    float[]? keptSamples;

    public SoundClip(string name, float[] samples) : this(name, (float)samples.Length / Rate, () => samples)
    {
        samplesReference.SetTarget(samples); // Otherwise, Fetch would start a thread to call the function above.
    }

    /// <summary>
    /// Creates a clip whose samples are made in the background when it is first played. It is silent until they are ready.
    /// </summary>
    /// <param name="length">In seconds. Games need it before the samples exist.</param>
    public SoundClip(string name, float length, Func<float[]> makeSamples)
    {
        Name = name;
        Length = length;
        this.makeSamples = makeSamples;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>
    /// Fraction by which the pitch may be higher or lower each time the clip is played. Without it, repeated sounds seem mechanical.
    /// </summary>
    public float PitchVariation { get; init; }

    public float[] Samples
    {
        get
        {
            lock (samplesReference)
            {
                if (samplesReference.TryGetTarget(out var existingSamples)) return existingSamples;
                var samples = makeSamples();
                samplesReference.SetTarget(samples);
                // Frees the samples of earlier long clips, so that they don't pile up.
                if (Length >= MaxCachedLength) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
                else keptSamples = samples;
                return samples;
            }
        }
    }

    /// <summary>
    /// Returns the samples. If necessary, first makes them on a background thread. The task isn't stored, so that the samples can be freed.
    /// </summary>
    internal Task<float[]> Fetch(Log log)
    {
        if (samplesReference.TryGetTarget(out var existingSamples)) return Task.FromResult(existingSamples);
        // Use a dedicated thread, because all thread-pool threads may be busy. The sound would then start seconds late.
        return log.Watch(Task.Factory.StartNew(() => Samples, TaskCreationOptions.LongRunning));
    }

    public override string ToString() => Name;
}
