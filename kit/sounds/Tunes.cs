using System.Runtime.CompilerServices;

namespace Whale.Kit;

/// <summary>
/// The music that all games share. Each tune goes round without a seam and stays well below the effects. Its score is the file
/// of its name in <c>tunes/</c>.
/// </summary>
public static class Tunes
{
    /// <summary>In LUFS.</summary>
    const double Volume = -28;

    /// <summary>For the places between the games.</summary>
    public static SoundClip Home { get; } = Tune();

    // ---- Calm ----

    public static SoundClip CalmSea { get; } = Tune();
    public static SoundClip Lullaby { get; } = Tune();
    public static SoundClip Space { get; } = Tune();
    public static SoundClip Winter { get; } = Tune();

    // ---- To think by ----

    public static SoundClip Thinking { get; } = Tune();

    /// <summary>A guitar, for puzzles.</summary>
    public static SoundClip Puzzling { get; } = Tune();

    /// <summary>A koto, for board games.</summary>
    public static SoundClip Teahouse { get; } = Tune();

    /// <summary>On tiptoe, for finding things.</summary>
    public static SoundClip Detective { get; } = Tune();

    // ---- Cheerful ----

    public static SoundClip Playful { get; } = Tune();
    public static SoundClip Farm { get; } = Tune();
    public static SoundClip Carousel { get; } = Tune();
    public static SoundClip Dance { get; } = Tune();
    public static SoundClip Jungle { get; } = Tune();

    /// <summary>A song of the sailors.</summary>
    public static SoundClip Shanty { get; } = Tune();

    // ---- Fast and bold ----

    public static SoundClip Adventure { get; } = Tune();
    public static SoundClip Running { get; } = Tune();
    public static SoundClip Road { get; } = Tune();
    public static SoundClip Sport { get; } = Tune();
    public static SoundClip Stadium { get; } = Tune();

    /// <summary>For defence and battles.</summary>
    public static SoundClip March { get; } = Tune();

    static SoundClip Tune([CallerMemberName] string name = "")
    {
        using var file = new StreamReader(typeof(Tunes).Assembly.GetManifestResourceStream(name)!);
        var score = new Score(file.ReadToEnd());
        return new SoundClip(name, score.Seconds, () =>
        {
            var recording = new Recording(score.Seconds, loops: true);
            foreach (var (instrument, volume, notes) in score.Parts) recording.Add(instrument, volume, notes);
            return recording.Finish(Volume, echo: 0.5f);
        });
    }
}
