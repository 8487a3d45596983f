namespace Whale.Tests.Kit;

/// <summary>Checks that no sound is too loud, too shrill or out of tune, because nobody listens to all of them.</summary>
public class SoundBankTests
{
    static readonly SoundClip[] AllTunes = ClipsOf(typeof(Tunes));

    /// <summary>The sounds for successes in a row. There are ten of them.</summary>
    static readonly SoundClip[] Combos = [.. Enumerable.Range(1, 10).Select(Sounds.Combo)];

    /// <summary>The sounds of a ball, from the lowest to the highest bounce.</summary>
    static readonly SoundClip[] Bounces = [.. Enumerable.Range(1, 6).Select(Sounds.Bounce)];

    static readonly SoundClip[] Effects = [.. ClipsOf(typeof(Sounds)), .. Combos, .. Bounces];
    static readonly SoundClip[] Loops = [.. AllTunes, Sounds.Clock, Sounds.Engine, Sounds.Charging, Sounds.Rolling];

    [Fact]
    public void Every_sound_is_soft_clean_and_as_loud_as_others_of_its_kind()
    {
        var clips = Effects.Concat(AllTunes);
        var faults = clips.AsParallel().SelectMany(clip => FaultsOf(clip).Select(fault => $"{clip} {fault}"));
        Assert.Empty(faults.ToList());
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
    public void The_notes_of_a_tune_are_in_harmony()
    {
        foreach (var tune in AllTunes)
        {
            using var file = new StreamReader(typeof(Tunes).Assembly.GetManifestResourceStream(tune.Name)!);
            var music = new SheetMusic(file.ReadToEnd());
            var clashingFraction = Harmony.ClashingFraction(music);
            Assert.True(clashingFraction < 0.03, $"{clashingFraction:0%} of the notes of {tune} clash with another for too long.");
        }
    }

    [Fact]
    public void Each_success_in_a_streak_sounds_higher_until_the_last_sound_repeats()
    {
        AssertRises(Combos);
        Assert.Equal(Sounds.Combo(10), Sounds.Combo(99));
    }

    [Fact]
    public void Each_higher_bounce_sounds_higher() => AssertRises(Bounces);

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
            Assert.True(peakOfStroke <= peakOfSound, $"The stroke of {name} is louder than its sound.");
        }
    }

    [Fact]
    public void A_sine_wave_begins_at_zero_even_if_rounding_errors_make_its_phase_negative()
    {
        const double roundingError = -1e-20;
        Assert.Equal(0, Waveforms.Sine(roundingError), tolerance: 1e-6);
    }

    [Fact]
    public void The_measured_loudness_matches_the_standards_test_tone_and_ignores_silence()
    {
        // The standard names this loudness for a tone of 997 Hz with a tenth of the full volume.
        const double expectedLoudness = -23.01;
        const int seconds = 40;
        var tone = new float[seconds * SoundClip.Rate];
        for (var i = 0; i < tone.Length; i++) tone[i] = 0.1f * MathF.Sin(MathF.Tau * 997 * i / SoundClip.Rate);
        Assert.Equal(expectedLoudness, Loudness.Of(tone), 0.1);

        var silence = new float[tone.Length];
        Assert.Equal(expectedLoudness, Loudness.Of([.. tone, .. silence]), 0.1);
    }

    // ---- Helpers ----

    static SoundClip[] ClipsOf(Type bank) =>
        [.. bank.GetProperties().Select(property => property.GetValue(null)).OfType<SoundClip>()];

    static void AssertRises(SoundClip[] scale)
    {
        var fromLowToHigh = scale.OrderBy(clip => SoundAnalysis.CountFirstOscillations(clip.Samples));
        Assert.Equal(scale, fromLowToHigh);
    }

    static IEnumerable<string> FaultsOf(SoundClip clip)
    {
        var samples = clip.Samples;
        var expectedSamples = clip.Length * SoundClip.Rate;
        if (MathF.Abs(samples.Length - expectedSamples) > 1) yield return "doesn't last as long as its Length says";

        var peak = samples.Max(MathF.Abs);
        var isPeakRight = peak < 0.75f; // false also if the peak isn't a number
        if (!isPeakRight) yield return $"peaks at {peak}";

        if (MathF.Abs(samples.Average()) > 0.003f) yield return "isn't centred around 0";

        var loudness = Loudness.Of(samples);
        var (quietest, loudest) = AllTunes.Contains(clip) ? (-28.1, -27.9) : (-29, -20); // All tunes are equally loud.
        var isLoudnessRight = loudness > quietest && loudness < loudest;
        if (!isLoudnessRight) yield return $"has a loudness of {loudness} LUFS instead of {quietest} to {loudest}";

        var shrillness = SoundAnalysis.Shrillness(samples);
        if (shrillness > -16) yield return $"is shrill: {shrillness} dB above 6 kHz";

        if (ClicksAtEnds(clip)) yield return "clicks at its ends";
    }

    /// <summary>A loop must continue smoothly at its beginning. Other sounds must begin and end in silence.</summary>
    static bool ClicksAtEnds(SoundClip clip)
    {
        var first = clip.Samples[0];
        var last = clip.Samples[^1];
        if (!Loops.Contains(clip)) return first != 0 || last != 0;

        var stepFromEndToBeginning = MathF.Abs(first - last);
        return stepFromEndToBeginning > SoundAnalysis.LargestStep(clip.Samples);
    }
}
