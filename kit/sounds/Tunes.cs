using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Whale.Kit;

/// <summary>Background music. The notes of each tune are in the file of the same name in <c>tunes/</c>.</summary>
public static class Tunes
{
    /// <summary>Loudness of all tunes, in LUFS.</summary>
    const double Loudness = -28;

    /// <summary>Limits music synthesis to a quarter of the processor cores, so that enough are left for the graphics.</summary>
    static readonly ParallelOptions FewThreads = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 4) };

    static readonly ConcurrentDictionary<string, SoundClip> LoadedTunes = [];

    // Each property passes its own name to Tune(), which reads the file with this name.

    /// <summary>Music for the menus outside of the games.</summary>
    public static SoundClip Home => Tune();

    // ---- Calm tunes ----

    public static SoundClip CalmSea => Tune();
    public static SoundClip Lullaby => Tune();
    public static SoundClip Space => Tune();
    public static SoundClip Winter => Tune();

    // ---- Thoughtful tunes ----

    public static SoundClip Thinking => Tune();

    /// <summary>Guitar music for puzzles.</summary>
    public static SoundClip Puzzling => Tune();

    /// <summary>Koto music for board games.</summary>
    public static SoundClip Teahouse => Tune();

    /// <summary>Suspenseful music for games in which the player searches for something.</summary>
    public static SoundClip Detective => Tune();

    // ---- Cheerful tunes ----

    public static SoundClip Playful => Tune();
    public static SoundClip Farm => Tune();
    public static SoundClip Carousel => Tune();
    public static SoundClip Dance => Tune();
    public static SoundClip Jungle => Tune();
    public static SoundClip Shanty => Tune();

    // ---- Fast and bold tunes ----

    public static SoundClip Adventure => Tune();
    public static SoundClip Running => Tune();
    public static SoundClip Road => Tune();
    public static SoundClip Sport => Tune();
    public static SoundClip Stadium => Tune();

    /// <summary>For games about defence and battles.</summary>
    public static SoundClip March => Tune();

    static SoundClip Tune([CallerMemberName] string name = "") => LoadedTunes.GetOrAdd(name, Read);

    static SoundClip Read(string name)
    {
        using var file = new StreamReader(typeof(Tunes).Assembly.GetManifestResourceStream(name)!);
        var sheetMusic = new SheetMusic(file.ReadToEnd());
        return new SoundClip(name, sheetMusic.Seconds, Record);

        float[] Record()
        {
            var recording = new Recording(sheetMusic.Seconds, loops: true);
            Parallel.ForEach(sheetMusic.Parts, FewThreads, part => recording.Add(part.Instrument, part.Volume, part.Notes));
            return recording.Finish(Loudness, reverbVolume: 0.5f);
        }
    }
}
