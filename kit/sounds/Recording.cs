namespace Whale.Kit;

/// <summary>Mixes waveforms and notes into one recording, and normalises its loudness.</summary>
sealed class Recording(float seconds, bool loops = false)
{
    const int Rate = SoundClip.Rate;

    /// <summary>Largest value of a sample in the finished recording, so that several sounds can play at the same time.</summary>
    const float MaxSample = 0.7f;

    readonly float[] samples = new float[(int)(seconds * Rate)];

    /// <summary>This field isn't static, so that the memory for the instruments is freed after each recording.</summary>
    readonly Lazy<SoundFont> instruments = new();

    /// <summary>Adds a sound that lasts for the whole recording.</summary>
    public void Add(Waveform waveform)
    {
        for (var i = 0; i < samples.Length; i++) samples[i] += (float)waveform((double)i / Rate);
    }

    /// <summary>
    /// Adds notes of an instrument. At the same volume, all instruments and all pitches sound equally loud. This method is thread-safe.
    /// </summary>
    public void Add(Instrument instrument, float volume, Note[] notes)
    {
        var buffer = Array.Empty<float>(); // memory that all notes use, one after another
        // A note that occurs several times is only rendered once.
        foreach (var equalNotes in notes.GroupBy(note => (note.Hertz, note.Duration)))
        {
            var (hertz, duration) = equalNotes.Key;
            var renderedNote = instruments.Value.Render(instrument, hertz, duration, ref buffer);
            var firstHalfSecond = renderedNote[..Math.Min(renderedNote.Length, Rate / 2)];
            // All notes get the same loudness. Its value doesn't matter, because Finish sets the loudness of the whole recording.
            const double loudnessOfAllNotes = 0;
            var evenVolume = volume * GainTo(loudnessOfAllNotes, Loudness.Of(firstHalfSecond));
            lock (samples)
            {
                foreach (var note in equalNotes) Mix(renderedNote, (int)(note.Start * Rate), evenVolume * note.Volume);
            }
        }
    }

    /// <summary>
    /// Mixes a note into the recording at the given sample index. In a looping recording, a note that reaches past the end continues at
    /// the beginning.
    /// </summary>
    void Mix(ReadOnlySpan<float> note, int start, float volume)
    {
        var target = samples.AsSpan(start);
        if (loops && note.Length > target.Length) Mix(note[target.Length..], start: 0, volume);

        // Adds several samples at once, and then the few that are left.
        var length = Math.Min(note.Length, target.Length);
        var vectorizedLength = length - length % Vector<float>.Count;
        for (var i = 0; i < vectorizedLength; i += Vector<float>.Count)
        {
            var sum = new Vector<float>(target[i..]) + volume * new Vector<float>(note[i..]);
            sum.CopyTo(target[i..]);
        }
        for (var i = vectorizedLength; i < length; i++) target[i] += volume * note[i];
    }

    /// <summary>Returns the finished recording, with reverb.</summary>
    /// <param name="loudness">Target loudness in LUFS.</param>
    /// <param name="reverbVolume">Volume of the reverb, relative to the sound itself.</param>
    public float[] Finish(double loudness, float reverbVolume)
    {
        AddReverb(new Reverb(reverbVolume));
        if (!loops) FadeEnds();
        var wantedGain = GainTo(loudness, Loudness.Of(samples));
        var maxGain = MaxSample / samples.Max(MathF.Abs);
        var volume = Math.Min(wantedGain, maxGain);
        foreach (ref var sample in samples.AsSpan()) sample *= volume;
        return samples;
    }

    void AddReverb(Reverb reverb)
    {
        if (loops)
        {
            // Processes the end of a loop first, so that the reverb of the end continues into the beginning.
            var lastTwoSeconds = samples.AsSpan(Math.Max(0, samples.Length - 2 * Rate));
            foreach (var sample in lastTwoSeconds) reverb.Process(sample);
        }
        foreach (ref var sample in samples.AsSpan()) sample = reverb.Process(sample);
    }

    /// <summary>Fades the recording in and out, because a sudden start or end would click.</summary>
    void FadeEnds()
    {
        var fadeInLength = Rate / 500f; // two milliseconds
        var fadeOutLength = Math.Min(Rate / 4f, samples.Length / 3f);
        for (var i = 0; i < samples.Length; i++)
        {
            var fadeIn = i / fadeInLength;
            var fadeOut = (samples.Length - 1 - i) / fadeOutLength;
            samples[i] *= Math.Min(1, Math.Min(fadeIn, fadeOut));
        }
    }

    /// <summary>Returns the factor by which samples have to be multiplied to change their loudness. Both values are in decibels.</summary>
    static float GainTo(double wantedLoudness, double loudness) => (float)Math.Pow(10, (wantedLoudness - loudness) / 20);
}
