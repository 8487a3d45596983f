namespace Whale.Tests.Kit;

/// <summary>Checks that no sound is too loud, too shrill or out of tune, because nobody listens to all of them.</summary>
public class SoundBankTests
{
    static readonly SoundClip[] AllTunes = ClipsOf(typeof(Tunes));
    static readonly SoundClip[] Combos = [.. Enumerable.Range(1, 10).Select(Sounds.Combo)];
    static readonly SoundClip[] Bounces = [.. Enumerable.Range(1, 6).Select(Sounds.Bounce)];
    static readonly SoundClip[] Effects = [.. ClipsOf(typeof(Sounds)), .. Combos, .. Bounces];

    static readonly SoundClip[] Loops = [.. AllTunes, Sounds.Clock, Sounds.Engine, Sounds.Charging, Sounds.Rolling];

    static SoundClip[] ClipsOf(Type bank) =>
        [.. bank.GetProperties().Select(property => property.GetValue(null)).OfType<SoundClip>()];

    [Fact]
    public void Every_sound_is_soft_clean_and_as_loud_as_others_of_its_kind()
    {
        var clips = Effects.Concat(AllTunes);
        var faults = clips.AsParallel().SelectMany(clip => FaultsOf(clip).Select(fault => $"{clip} {fault}"));
        Assert.Empty(faults.ToList());
    }

    static IEnumerable<string> FaultsOf(SoundClip clip)
    {
        var samples = clip.Samples;

        var expectedSamples = clip.Length * SoundClip.Rate;
        if (MathF.Abs(samples.Length - expectedSamples) > 1)
            yield return "doesn't last as long as its Length says";

        var peak = samples.Max(MathF.Abs);
        var isPeakRight = peak < 0.75f; // false also if the peak isn't a number
        if (!isPeakRight) yield return $"peaks at {peak}";

        if (MathF.Abs(samples.Average()) > 0.003f) yield return "isn't centred around 0";

        var loudness = Loudness.Of(samples);
        var (quietest, loudest) = AllTunes.Contains(clip) ? (-28.1, -27.9) : (-29, -20);
        var isLoudnessRight = loudness > quietest && loudness < loudest;
        if (!isLoudnessRight) yield return $"has a loudness of {loudness} LUFS instead of {quietest} to {loudest}";

        // A single filter would leave too much of the low frequencies, so there are four in a row.
        var highPart = RemoveBelow(6000, RemoveBelow(6000, RemoveBelow(6000, RemoveBelow(6000, samples))));
        var shrillness = Loudness.Of(highPart) - loudness;
        if (shrillness > -16) yield return $"is shrill: {shrillness} dB above 6 kHz";

        if (ClicksAtEnds(clip)) yield return "clicks at its ends";
    }

    /// <summary>A loop must continue smoothly at its beginning. Other sounds must begin and end in silence.</summary>
    static bool ClicksAtEnds(SoundClip clip)
    {
        var samples = clip.Samples;
        if (!Loops.Contains(clip)) return samples[0] != 0 || samples[^1] != 0;

        var largestStep = 0f;
        for (var i = 1; i < samples.Length; i++)
            largestStep = MathF.Max(largestStep, MathF.Abs(samples[i] - samples[i - 1]));
        return MathF.Abs(samples[0] - samples[^1]) > largestStep;
    }

    [Fact]
    public void The_sound_of_a_right_answer_stands_out_from_a_wrong_one_and_the_music()
    {
        var right = Loudness.Of(Sounds.Right.Samples);
        var wrong = Loudness.Of(Sounds.Wrong.Samples);
        var music = Loudness.Of(Tunes.Home.Samples);
        Assert.InRange(right - wrong, 3, 10);
        Assert.InRange(right - music, 7, 9);
    }

    [Fact]
    public void A_sine_wave_begins_at_zero_even_if_rounding_errors_make_its_phase_negative()
    {
        Assert.Equal(0, Waveforms.Sine(-1e-20), tolerance: 1e-6);
    }

    /// <summary>Checks that notes a semitone apart rarely sound together for long, because they clash.</summary>
    [Fact]
    public void The_notes_of_a_tune_are_in_harmony()
    {
        foreach (var tune in AllTunes)
        {
            using var file = new StreamReader(typeof(Tunes).Assembly.GetManifestResourceStream(tune.Name)!);
            var music = new SheetMusic(file.ReadToEnd());
            var instruments = music.Parts.Where(part => part.Instrument < Instrument.SeaShore); // The later ones are noises.
            var notes = instruments.SelectMany(part => part.Notes).ToList();
            var clashes = notes.Sum(note => notes.Count(other => ClashesWithLaterNote(note, other)));
            Assert.True(clashes < 0.03 * notes.Count, $"{tune}: {clashes} of {notes.Count} notes clash with another for too long.");
        }
    }

    static bool ClashesWithLaterNote(Note note, Note later)
    {
        const double harmlessSeconds = 0.25;
        if (later.Start < note.Start) return false;

        var secondsTogether = Math.Min(note.Start + note.Duration - later.Start, later.Duration);
        if (secondsTogether <= harmlessSeconds) return false;

        var semitones = (int)Math.Round(12 * Math.Abs(Math.Log2(note.Hertz / later.Hertz)));
        return semitones % 12 is 1 or 11;
    }

    [Fact]
    public void Each_success_in_a_streak_and_each_higher_bounce_sounds_higher()
    {
        foreach (var scale in (SoundClip[][])[Combos, Bounces])
        {
            var fromLowToHigh = scale.OrderBy(clip => CountFirstOscillations(clip.Samples));
            Assert.Equal(scale, fromLowToHigh);
        }
        Assert.Equal(Sounds.Combo(10), Sounds.Combo(99));
    }

    /// <summary>Counts the oscillations at the beginning of a sound, which shows how high the first note is.</summary>
    static int CountFirstOscillations(float[] samples)
    {
        var beginning = samples[..2600]; // 59 milliseconds
        var lowPart = RemoveAbove(500, RemoveAbove(500, RemoveAbove(500, RemoveAbove(500, beginning))));
        return lowPart.Zip(lowPart.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0);
    }

    [Fact]
    public void A_vibraphone_sounds_like_a_note_and_not_like_a_tick()
    {
        var instruments = new SoundFont();
        var buffer = Array.Empty<float>();
        foreach (var name in "G3 C4 E4 G4 C5 E5 G5 C6".Split(' '))
        {
            var note = instruments.Render(Instrument.Vibraphone, SheetMusic.Hertz(name), duration: 0.5, ref buffer).ToArray();
            // The mallet's stroke takes the first 10 ms. The note itself is compared from 20 to 60 ms.
            var peakOfStroke = note[..440].Max(MathF.Abs);
            var peakOfSound = note[880..2600].Max(MathF.Abs);
            Assert.InRange(peakOfStroke / peakOfSound, 0, 1);
        }
    }

    [Fact]
    public void The_measured_loudness_matches_the_standards_test_tone()
    {
        const int seconds = 40;
        var times = Enumerable.Range(0, seconds * SoundClip.Rate);
        var tone = times.Select(i => 0.1f * MathF.Sin(MathF.Tau * 997 * i / SoundClip.Rate)).ToArray();
        var silence = new float[tone.Length];
        Assert.Equal(-23.01, Loudness.Of(tone), 0.1);
        Assert.Equal(-23.01, Loudness.Of([.. tone, .. silence]), 0.1); // Silence doesn't count.
    }

    static float[] RemoveBelow(float hertz, float[] samples)
    {
        var lowPart = RemoveAbove(hertz, samples);
        var filtered = new float[samples.Length];
        for (var i = 0; i < samples.Length; i++) filtered[i] = samples[i] - lowPart[i];
        return filtered;
    }

    /// <summary>A low-pass filter of the first order.</summary>
    static float[] RemoveAbove(float hertz, float[] samples)
    {
        var fraction = 1 - MathF.Exp(-MathF.Tau * hertz / SoundClip.Rate);
        var filtered = new float[samples.Length];
        var level = 0f;
        for (var i = 0; i < samples.Length; i++)
        {
            level += fraction * (samples[i] - level);
            filtered[i] = level;
        }
        return filtered;
    }
}
