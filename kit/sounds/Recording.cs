using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Whale.Kit;

/// <summary>Tones laid one over another, then brought to the loudness that all sounds of their kind share.</summary>
sealed class Recording(float seconds, bool loops = false)
{
    const int Rate = SoundClip.Rate;
    const float Inaudible = 0.002f;
    const float Highest = 0.7f;

    /// <summary>The others are for what is seen.</summary>
    static readonly ParallelOptions Threads = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };

    readonly float[] samples = new float[(int)(seconds * Rate)];

    /// <summary>Fills the recording with one tone.</summary>
    public void Add(Tone tone)
    {
        for (var i = 0; i < samples.Length; i++) samples[i] += (float)tone((double)i / Rate);
    }

    /// <summary>Plays notes. At the same volume all instruments are equally loud to the ear, in all their registers.</summary>
    public void Add(Instrument instrument, float volume, IReadOnlyCollection<Note> notes)
    {
        var played = new ConcurrentDictionary<(double Hertz, double Held), float[]>();
        Parallel.ForEach(notes.Select(note => (note.Hertz, note.Held)).Distinct(), Threads,
            note => played[note] = Play(SoundFont.Play(instrument, note.Hertz, note.Held)));
        foreach (var note in notes) Lay(played[(note.Hertz, note.Held)], (int)(note.At * Rate), volume * note.Accent);
    }

    /// <summary>The samples of one tone, until it has died away.</summary>
    float[] Play(Tone tone)
    {
        var played = new List<float>(Rate);
        for (var quiet = 0; quiet < Rate / 20 && played.Count < samples.Length; quiet++)
        {
            var sample = (float)tone((double)played.Count / Rate);
            if (MathF.Abs(sample) > Inaudible) quiet = 0;
            played.Add(sample);
        }
        var note = CollectionsMarshal.AsSpan(played);
        var volume = (float)Math.Pow(10, -Loudness.Of(note[..Math.Min(note.Length, Rate / 2)]) / 20);
        return [.. played.Select(sample => volume * sample)];
    }

    /// <summary>What rings on after the end of a loop is heard at its beginning.</summary>
    void Lay(ReadOnlySpan<float> note, int at, float volume)
    {
        var here = samples.AsSpan(at);
        if (loops && note.Length > here.Length) Lay(note[here.Length..], 0, volume);
        for (var i = 0; i < note.Length && i < here.Length; i++) here[i] += volume * note[i];
    }

    /// <param name="loudness">In LUFS.</param>
    public float[] Finish(double loudness, float echo)
    {
        PlayInRoom(new Room(echo));
        if (!loops) SoftenEnds();
        var volume = Math.Min((float)Math.Pow(10, (loudness - Loudness.Of(samples)) / 20), Highest / samples.Max(MathF.Abs));
        foreach (ref var sample in samples.AsSpan()) sample *= volume;
        return samples;
    }

    void PlayInRoom(Room room)
    {
        // The beginning of a loop is heard with the echo of its end.
        if (loops)
            foreach (var sample in samples.AsSpan(Math.Max(0, samples.Length - 2 * Rate))) room.Hear(sample);
        foreach (ref var sample in samples.AsSpan()) sample = room.Hear(sample);
    }

    void SoftenEnds()
    {
        var (rise, fall) = (Rate / 500f, Math.Min(Rate / 4f, samples.Length / 3f));
        for (var i = 0; i < samples.Length; i++)
            samples[i] *= Math.Min(1, Math.Min(i / rise, (samples.Length - 1 - i) / fall));
    }
}
