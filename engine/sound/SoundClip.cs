using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>A sound that can be played: one channel of samples, 44,100 a second.</summary>
public sealed class SoundClip
{
    public const int Rate = 44100;

    readonly Lazy<float[]> samples;
    bool isAwaited;

    public SoundClip(string name, float[] samples)
    {
        Name = name;
        Length = (float)samples.Length / Rate;
        this.samples = new(samples);
    }

    /// <summary>A clip that is made in the background when it is first heard, and silent until it is there.</summary>
    /// <param name="length">In seconds; known from the start, since games wait for it.</param>
    public SoundClip(string name, float length, Func<float[]> make)
    {
        Name = name;
        Length = length;
        samples = new(make);
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    public float[] Samples => samples.Value;

    /// <summary>The samples if they are there; the first question has them made.</summary>
    internal float[]? SamplesSoFar(Log log)
    {
        if (samples.IsValueCreated) return samples.Value;
        // On a thread of its own: the shared ones may all be busy, and the sound would come seconds after its touch.
        if (!isAwaited) log.Watch(Task.Factory.StartNew(() => samples.Value, TaskCreationOptions.LongRunning));
        isAwaited = true;
        return null;
    }

    public override string ToString() => Name;
}
