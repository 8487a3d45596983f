using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>A sound that can be played: one channel of samples, 44,100 a second.</summary>
public sealed class SoundClip
{
    public const int Rate = 44100;

    /// <summary>Seconds. A longer clip stays in memory only while it plays, or until somebody else wants the room.</summary>
    const float MaxCachedLength = 20;

    readonly Func<float[]> make;
    readonly WeakReference<float[]?> made = new(null);
    float[]? kept;

    public SoundClip(string name, float[] samples) : this(name, (float)samples.Length / Rate, () => samples) => made.SetTarget(kept = samples);

    /// <summary>A clip that is made in the background when it is first heard, and silent until it is there.</summary>
    /// <param name="length">In seconds; known from the start, since games wait for it.</param>
    public SoundClip(string name, float length, Func<float[]> make)
    {
        Name = name;
        Length = length;
        this.make = make;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>
    /// How much higher or lower it may sound from one playing to the next, as a share of its pitch: the same sound again and
    /// again would be a machine's.
    /// </summary>
    public float Sway { get; init; }

    public float[] Samples
    {
        get
        {
            lock (made)
            {
                if (made.TryGetTarget(out var samples)) return samples;
                made.SetTarget(samples = make());
                // Left alone, the tunes before this one and all that it took to make it would pile up.
                if (Length >= MaxCachedLength) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
                else kept = samples;
                return samples;
            }
        }
    }

    /// <summary>Returns the samples, or makes them on a background thread. The clip keeps no task, so that the samples can be freed.</summary>
    internal Task<float[]> Fetch(Log log) => made.TryGetTarget(out var samples)
        ? Task.FromResult(samples)
        // On a thread of its own: the shared ones may all be busy, and the sound would come seconds after its touch.
        : log.Watch(Task.Factory.StartNew(() => Samples, TaskCreationOptions.LongRunning));

    public override string ToString() => Name;
}
