namespace Whale.Tests.Kit;

/// <summary>Checks that no sound is too loud, too shrill or out of tune, because nobody listens to all of them.</summary>
public class SoundBankTests
{
    static readonly SoundClip[] Tunes = Named(typeof(Tunes));
    static readonly SoundClip[] Combos = [.. Enumerable.Range(1, 10).Select(Sounds.Combo)];
    static readonly SoundClip[] Bounces = [.. Enumerable.Range(1, 6).Select(Sounds.Bounce)];
    static readonly SoundClip[] Effects = [.. Named(typeof(Sounds)), .. Combos, .. Bounces];

    static readonly SoundClip[] Loops = [.. Tunes, Sounds.Clock, Sounds.Engine, Sounds.Charging, Sounds.Rolling];

    static SoundClip[] Named(Type bank) =>
        [.. bank.GetProperties().Select(info => info.GetValue(null)).OfType<SoundClip>()];

    [Fact]
    public void Every_sound_is_soft_clean_and_as_loud_as_others_of_its_kind()
    {
        var faults = Effects.Concat(Tunes).AsParallel().SelectMany(clip => Faults(clip).Select(fault => $"{clip} {fault}"));
        Assert.Empty(faults.ToList());
    }

    [Fact]
    public void The_sound_of_a_right_answer_stands_out_from_a_wrong_one_and_the_music()
    {
        var right = Loudness.Of(Sounds.Right.Samples);
        Assert.InRange(right - Loudness.Of(Sounds.Wrong.Samples), 3, 10);
        Assert.InRange(right - Loudness.Of(Whale.Kit.Tunes.Home.Samples), 7, 9);
    }

    /// <summary>Checks that notes a semitone apart rarely sound together for long, because they clash.</summary>
    [Fact]
    public void The_notes_of_a_tune_are_in_harmony()
    {
        const double passing = 0.25;
        foreach (var tune in Tunes)
        {
            using var file = new StreamReader(typeof(Tunes).Assembly.GetManifestResourceStream(tune.Name)!);
            var notes = new SheetMusic(file.ReadToEnd()).Parts.Where(part => part.Instrument < Instrument.SeaShore).SelectMany(part => part.Notes).ToList();
            var rubbing = notes.Sum(note => notes.Count(next => next.Start >= note.Start && note.Start + note.Duration - next.Start > passing && next.Duration > passing && Rub(note, next)));
            Assert.True(rubbing < 0.03 * notes.Count, $"{tune}: {rubbing} of {notes.Count} notes clash with another for too long.");
        }
    }

    static bool Rub(Note note, Note next) => (int)Math.Round(12 * Math.Abs(Math.Log2(note.Hertz / next.Hertz))) % 12 is 1 or 11;

    [Fact]
    public void Each_success_in_a_streak_and_each_higher_bounce_sounds_higher()
    {
        foreach (var row in (SoundClip[][])[Combos, Bounces])
            Assert.Equal(row, row.OrderBy(clip => Swings(clip.Samples)));
        Assert.Equal(Sounds.Combo(10), Sounds.Combo(99));
    }

    [Fact]
    public void A_vibraphone_sounds_like_a_note_and_not_like_a_tick()
    {
        var (instruments, room) = (new SoundFont(), Array.Empty<float>());
        foreach (var name in "G3 C4 E4 G4 C5 E5 G5 C6".Split(' '))
        {
            var note = instruments.Render(Instrument.Vibraphone, SheetMusic.Hertz(name), duration: 0.5, ref room).ToArray();
            Assert.InRange(note[..440].Max(MathF.Abs) / note[880..2600].Max(MathF.Abs), 0, 1);
        }
    }

    [Fact]
    public void The_measured_loudness_matches_the_standards_test_tone()
    {
        var tone = Enumerable.Range(0, 40 * SoundClip.Rate).Select(i => 0.1f * MathF.Sin(MathF.Tau * 997 * i / SoundClip.Rate)).ToArray();
        Assert.Equal(-23.01, Loudness.Of(tone), 0.1);
        Assert.Equal(-23.01, Loudness.Of([.. tone, .. new float[tone.Length]]), 0.1);
    }

    /// <summary>Counts the oscillations at the beginning of a sound, which shows how high the first note is.</summary>
    static int Swings(float[] samples)
    {
        var low = Below(500, Below(500, Below(500, Below(500, samples[..2600]))));
        return low.Zip(low.Skip(1)).Count(pair => pair.First < 0 && pair.Second >= 0);
    }

    static IEnumerable<string> Faults(SoundClip clip)
    {
        var samples = clip.Samples;
        var steps = 0f;
        for (var i = 1; i < samples.Length; i++) steps = MathF.Max(steps, MathF.Abs(samples[i] - samples[i - 1]));
        var loudness = Loudness.Of(samples);
        var shrill = Loudness.Of(Above(6000, Above(6000, Above(6000, Above(6000, samples))))) - loudness;
        var (quietest, loudest) = Tunes.Contains(clip) ? (-28.1, -27.9) : (-29, -20);

        if (MathF.Abs(samples.Length - clip.Length * SoundClip.Rate) > 1) yield return "doesn't last as long as its Length says";
        if (samples.Max(MathF.Abs) is var peak and not < 0.75f) yield return $"peaks at {peak}";
        if (MathF.Abs(samples.Average()) > 0.003f) yield return "isn't centred around 0";
        if (!(loudness > quietest && loudness < loudest)) yield return $"has a loudness of {loudness} LUFS instead of {quietest} to {loudest}";
        if (shrill > -16) yield return $"is shrill: {shrill} dB above 6 kHz";
        if (Loops.Contains(clip) ? MathF.Abs(samples[0] - samples[^1]) > steps : samples[0] != 0 || samples[^1] != 0)
            yield return "clicks at its ends";
    }

    static float[] Above(float hertz, float[] samples)
    {
        var above = Below(hertz, samples);
        for (var i = 0; i < above.Length; i++) above[i] = samples[i] - above[i];
        return above;
    }

    static float[] Below(float hertz, float[] samples)
    {
        var (filtered, below) = (new float[samples.Length], 0f);
        var fraction = 1 - MathF.Exp(-MathF.Tau * hertz / SoundClip.Rate);
        for (var i = 0; i < samples.Length; i++) filtered[i] = below += fraction * (samples[i] - below);
        return filtered;
    }
}
