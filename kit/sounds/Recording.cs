namespace Whale.Kit;

/// <summary>Mixes tones and notes into one recording, and normalises its loudness.</summary>
sealed class Recording(float seconds, bool loops = false)
{
    const int Rate = SoundClip.Rate;
    const float Highest = 0.7f;

    readonly float[] samples = new float[(int)(seconds * Rate)];

    /// <summary>This field isn't static, so that the memory for the instruments is freed after each recording.</summary>
    readonly Lazy<SoundFont> instruments = new();

    /// <summary>Adds a tone that lasts for the whole recording.</summary>
    public void Add(Tone tone)
    {
        for (var i = 0; i < samples.Length; i++) samples[i] += (float)tone((double)i / Rate);
    }

    /// <summary>
    /// Adds notes of an instrument. At the same volume, all instruments and all pitches sound equally loud. This method is thread-safe.
    /// </summary>
    public void Add(Instrument instrument, float volume, Note[] notes)
    {
        var room = Array.Empty<float>();
        foreach (var same in notes.GroupBy(note => (note.Hertz, note.Duration)))
        {
            var played = instruments.Value.Render(instrument, same.Key.Hertz, same.Key.Duration, ref room);
            var even = volume * Gain(0, Loudness.Of(played[..Math.Min(played.Length, Rate / 2)]));
            lock (samples)
                foreach (var note in same) Lay(played, (int)(note.Start * Rate), even * note.Volume);
        }
    }

    /// <summary>
    /// Mixes a note into the recording at the given sample index. In a looping recording, a note that reaches past the end continues at
    /// the beginning.
    /// </summary>
    void Lay(ReadOnlySpan<float> note, int at, float volume)
    {
        var here = samples.AsSpan(at);
        if (loops && note.Length > here.Length) Lay(note[here.Length..], 0, volume);
        var length = Math.Min(note.Length, here.Length);
        var many = length - length % Vector<float>.Count;
        for (var i = 0; i < many; i += Vector<float>.Count)
            (new Vector<float>(here[i..]) + volume * new Vector<float>(note[i..])).CopyTo(here[i..]);
        for (var i = many; i < length; i++) here[i] += volume * note[i];
    }

    /// <summary>Returns the finished recording, with reverb.</summary>
    /// <param name="loudness">Target loudness in LUFS.</param>
    public float[] Finish(double loudness, float echo)
    {
        PlayInRoom(new Reverb(echo));
        if (!loops) SoftenEnds();
        var volume = Math.Min(Gain(loudness, Loudness.Of(samples)), Highest / samples.Max(MathF.Abs));
        foreach (ref var sample in samples.AsSpan()) sample *= volume;
        return samples;
    }

    void PlayInRoom(Reverb room)
    {
        // Processes the end of a loop first, so that the reverb of the end continues into the beginning.
        if (loops)
            foreach (var sample in samples.AsSpan(Math.Max(0, samples.Length - 2 * Rate))) room.Process(sample);
        foreach (ref var sample in samples.AsSpan()) sample = room.Process(sample);
    }

    void SoftenEnds()
    {
        var (rise, fall) = (Rate / 500f, Math.Min(Rate / 4f, samples.Length / 3f));
        for (var i = 0; i < samples.Length; i++)
            samples[i] *= Math.Min(1, Math.Min(i / rise, (samples.Length - 1 - i) / fall));
    }

    static float Gain(double wanted, double loudness) => (float)Math.Pow(10, (wanted - loudness) / 20);
}
