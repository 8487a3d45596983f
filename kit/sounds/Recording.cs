namespace Whale.Kit;

/// <summary>Tones laid one over another, then brought to the loudness that all sounds of their kind share.</summary>
sealed class Recording(float seconds, bool loops = false)
{
    const int Rate = SoundClip.Rate;
    const float Inaudible = 0.002f;
    const float Highest = 0.7f;

    readonly float[] samples = new float[(int)(seconds * Rate)];

    /// <summary>Fills the recording with one tone.</summary>
    public void Add(Tone tone)
    {
        for (var i = 0; i < samples.Length; i++) samples[i] += (float)tone((double)i / Rate);
    }

    /// <summary>Plays a part again and again, from the first chord to the last.</summary>
    public void Add(Part part, string[] chords, double bar)
    {
        var bars = Score.Bars(part.Bars).Length;
        if (chords.Length % bars != 0) throw new FormatException($"{bars} bars don't go into {chords.Length}: {part.Bars}");
        var notes = new Dictionary<(double, double), float[]>();
        foreach (var (word, place, held) in Score.Read(part.Bars))
            for (var at = place; at < chords.Length; at += bars)
                foreach (var hertz in Score.Pitches(word, chords[(int)at]))
                {
                    if (!notes.TryGetValue((hertz, held), out var note))
                        notes[(hertz, held)] = note = Play(part.Instrument(hertz, held * bar));
                    Lay(note, (int)(at * bar * Rate), part.Volume * Accent(place % 1));
                }
    }

    /// <summary>The first note of a bar is the strongest, then the one in its middle.</summary>
    static float Accent(double place) => place switch { 0 => 1, 0.5 => 0.9f, _ => 0.8f };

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
