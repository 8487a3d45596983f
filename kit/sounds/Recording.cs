namespace Whale.Kit;

/// <summary>Tones laid one over another, then brought to the loudness that all sounds of their kind share.</summary>
sealed class Recording(float seconds, bool loops = false)
{
    const int Rate = SoundClip.Rate;
    const float Inaudible = 0.002f;
    const float Highest = 0.8f;

    readonly float[] samples = new float[(int)(seconds * Rate)];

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
        return [.. played];
    }

    /// <summary>Fills the recording with one tone.</summary>
    public void Add(Tone tone)
    {
        for (var i = 0; i < samples.Length; i++) samples[i] += (float)tone((double)i / Rate);
    }

    /// <summary>Plays a part from the first chord to the last.</summary>
    public void Add(Part part, string[] chords, double bar)
    {
        var written = Score.Read(part.Bars);
        var bars = Score.Bars(part.Bars).Length;
        if (chords.Length % bars != 0) throw new FormatException($"{bars} bars don't go into {chords.Length}: {part.Bars}");
        var played = new Dictionary<(double, double), float[]>();
        for (var from = 0; from < chords.Length; from += bars)
            foreach (var note in written)
                foreach (var hertz in Score.Pitches(note.Word, chords[from + (int)(note.At + 0.001)]))
                {
                    if (!played.TryGetValue((hertz, note.Held), out var tone))
                        played[(hertz, note.Held)] = tone = Play(part.Instrument(hertz, note.Held * bar));
                    Add(tone, (int)((from + note.At) * bar * Rate), part.Volume * Accent(note.At));
                }
    }

    /// <summary>The first note of a bar is the strongest, then those on the half.</summary>
    static float Accent(double at) => (at % 1) switch { < 0.01 => 1, > 0.49 and < 0.51 => 0.9f, _ => 0.8f };

    /// <summary>What rings on after the end of a loop is heard at its beginning.</summary>
    void Add(ReadOnlySpan<float> tone, int at, float volume)
    {
        var here = samples.AsSpan(at);
        if (loops && tone.Length > here.Length) Add(tone[here.Length..], 0, volume);
        for (var i = 0; i < tone.Length && i < here.Length; i++) here[i] += volume * tone[i];
    }

    public float[] Finish(float loudness, float echo)
    {
        PlayInRoom(new Room(echo));
        if (!loops) SoftenEnds();
        var volume = Math.Min(loudness / Loudness(), Highest / samples.Max(MathF.Abs));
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

    /// <summary>Of the loudest tenth of a second, without the lows that small speakers leave out.</summary>
    float Loudness()
    {
        var energies = new float[Rate / 10];
        var (low, energy, most) = (0f, 0.0, 0.0);
        for (var i = 0; i < samples.Length; i++)
        {
            low += 0.03f * (samples[i] - low);
            ref var kept = ref energies[i % energies.Length];
            energy -= kept;
            kept = (samples[i] - low) * (samples[i] - low);
            energy += kept;
            most = Math.Max(most, energy);
        }
        return (float)Math.Sqrt(most / energies.Length);
    }
}
