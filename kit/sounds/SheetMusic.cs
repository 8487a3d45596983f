using System.Globalization;

namespace Whale.Kit;

/// <summary>
/// A tune in a text format of our own. It consists of:
/// - the beats per minute and per bar
/// - a table with a column for each section of eight bars. The first row names the chords of each section. Each further row names an
/// instrument, its volume and the phrases that it plays.
/// - the phrases. A short phrase is repeated until the end of its section.
/// </summary>
sealed class SheetMusic
{
    const int BarsInSection = 8;

    /// <summary>Seconds between the notes of a chord, as on a strummed guitar.</summary>
    const double StrumSeconds = 0.012;

    /// <summary>Largest random delay of a note, in seconds. Without such delays the tune would sound mechanical.</summary>
    const double MaxRandomDelay = 0.012;

    /// <summary>Octave of the bass notes, counted from the octave that begins with the A above middle C.</summary>
    const int BassOctave = -2;

    /// <summary>The notes of each kind of chord, in semitones above its root.</summary>
    static readonly Dictionary<string, int[]> ChordKinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
    };

    readonly string[] lines;
    readonly double barSeconds;

    public SheetMusic(string text)
    {
        lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        // The first line is such as "108 beats a minute, 4 in a bar". The numbers are its first and its fifth word.
        var tempo = Words(lines[0]);
        var beatsPerMinute = int.Parse(tempo[0]);
        var beatsPerBar = int.Parse(tempo[4]);
        barSeconds = 60.0 * beatsPerBar / beatsPerMinute;
        var sectionCount = Words(lines[1]).Length - 1;
        Seconds = (float)(barSeconds * BarsInSection * sectionCount);
    }

    public float Seconds { get; }

    /// <summary>The notes of each instrument, with the instrument's volume.</summary>
    public IEnumerable<(Instrument Instrument, float Volume, Note[] Notes)> Parts
    {
        get
        {
            var table = lines.Skip(1).TakeWhile(line => !line.Contains(':')).Select(Words).ToList();
            var phrases = ReadPhrases(lines.Skip(1 + table.Count));
            // The chords of a section are written like a phrase, with one chord in each bar.
            var harmonies = table[0].Skip(1).Select(name => Bars(phrases[name])).ToList();
            return table.Skip(1).Select(row =>
            {
                var instrument = Enum.Parse<Instrument>(row[0]);
                var volume = float.Parse(row[1], CultureInfo.InvariantCulture);
                return (instrument, volume, NotesOf(row.Skip(2)).ToArray());
            });

            IEnumerable<Note> NotesOf(IEnumerable<string> phraseNames)
            {
                foreach (var (section, name) in phraseNames.Index())
                {
                    if (name == ".") continue; // The instrument rests in this section.
                    foreach (var note in NotesOfSection(section, phrases[name], harmonies[section])) yield return note;
                }
            }
        }
    }

    static Dictionary<string, string> ReadPhrases(IEnumerable<string> lines)
    {
        var phrases = new Dictionary<string, string>();
        var name = "";
        foreach (var line in lines)
        {
            // A line without a name continues the phrase above it.
            var bars = line;
            var colon = line.IndexOf(':');
            if (colon > 0)
            {
                name = line[..colon];
                bars = line[(colon + 1)..];
                phrases.Add(name, "");
            }
            phrases[name] += bars + "|";
        }
        return phrases;
    }

    IEnumerable<Note> NotesOfSection(int section, string phrase, string[] harmony)
    {
        var barsInPhrase = Bars(phrase).Length;
        var fillsSection = harmony.Length == BarsInSection && BarsInSection % barsInPhrase == 0;
        if (!fillsSection)
        {
            throw new FormatException($"A phrase of {barsInPhrase} bars with {harmony.Length} bars of harmony doesn't fill a section of "
                + $"{BarsInSection} bars: {phrase}");
        }

        var random = new Random(section);
        for (var firstBar = 0; firstBar < BarsInSection; firstBar += barsInPhrase)
        {
            var start = (section * BarsInSection + firstBar) * barSeconds;
            foreach (var note in Read(phrase, barSeconds, harmony[firstBar..], start))
            {
                var delay = MaxRandomDelay * random.NextDouble();
                var randomVolume = 0.9f + 0.2f * random.NextSingle();
                yield return note with { Start = note.Start + delay, Volume = note.Volume * randomVolume };
            }
        }
    }

    /// <summary>
    /// Parses a phrase such as "C5 - E5 . | G5 A5". Bars are separated by "|", and each bar is divided equally among its symbols. "-"
    /// extends the previous note, and "." is a rest.
    /// </summary>
    /// <param name="barSeconds">Duration of a bar in seconds.</param>
    /// <param name="harmony">The chord of each bar.</param>
    public static Note[] Read(string phrase, double barSeconds, string[]? harmony = null, double start = 0)
    {
        var notes = new List<Note>();
        var lastNoteCount = 0; // more than 1 after a chord
        foreach (var (barIndex, symbols) in Bars(phrase).Select(Words).Index())
        {
            var chord = harmony?[barIndex] ?? "C";
            var symbolSeconds = barSeconds / symbols.Length;
            foreach (var (position, symbol) in symbols.Index())
            {
                if (symbol == "-")
                {
                    ExtendLastNotes(symbolSeconds);
                    continue;
                }

                var pitches = Pitches(symbol, chord).ToList();
                lastNoteCount = pitches.Count;
                foreach (var (index, hertz) in pitches.Index())
                {
                    var noteStart = start + barIndex * barSeconds + position * symbolSeconds + index * StrumSeconds;
                    notes.Add(new(hertz, noteStart, symbolSeconds, Accent(position, symbols.Length)));
                }
            }
        }
        return [.. notes];

        void ExtendLastNotes(double seconds)
        {
            for (var i = notes.Count - lastNoteCount; i < notes.Count; i++) notes[i] = notes[i] with { Duration = notes[i].Duration + seconds };
        }
    }

    static string[] Bars(string text) => text.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    static string[] Words(string text) => text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Returns the relative volume of a note. The note at the start of a bar is the loudest, and the one in its middle the second loudest.
    /// </summary>
    static float Accent(int index, int symbolCount)
    {
        if (index == 0) return 1;
        var isInMiddle = 2 * index == symbolCount;
        return isInMiddle ? 0.9f : 0.8f;
    }

    /// <summary>
    /// Returns the frequencies of a symbol in a phrase:
    /// - "Bb4" is a note, and "x" is a drum beat.
    /// - "chord" is the whole chord of the bar, close to middle C.
    /// - A number is a single note of that chord, counted upwards from the bass note.
    /// </summary>
    static IEnumerable<double> Pitches(string symbol, string chord) => symbol switch
    {
        "." => [],
        "x" => [Hertz(0)], // A drum has no pitch, so this can be any note.
        "chord" => WholeChord(chord),
        "1" when chord.Contains('/') => [BassNote(chord)],
        [>= '1' and <= '9'] => [NoteOfChord(chord, index: symbol[0] - '1')], // a single digit
        _ => [Hertz(symbol)],
    };

    static IEnumerable<double> WholeChord(string chord)
    {
        // Leaves out the root of a seventh chord, because the root would clash with the seventh.
        var lastThreeNotes = SemitonesOf(chord).TakeLast(3);
        // Moves each note to the octave around middle C, which reaches from a G (14 semitones below the A above middle C) to an F sharp (3
        // semitones below it).
        const int lowestG = -14;
        const int semitonesFromGToA = 2;
        var notesAroundMiddleC = lastThreeNotes.Select(semitonesFromA => lowestG + (semitonesFromA + semitonesFromGToA) % 12);
        return notesAroundMiddleC.Order().Select(Hertz);
    }

    /// <summary>Returns the bass note of a chord such as "C/G".</summary>
    static double BassNote(string chord)
    {
        var note = chord.Split('/')[1];
        return Hertz(SemitonesAboveA(note) + 12 * BassOctave);
    }

    /// <param name="index">Index of the note, counted from the bass note. After every three notes, the next octave begins.</param>
    static double NoteOfChord(string chord, int index)
    {
        var octave = BassOctave + index / 3;
        return Hertz(SemitonesOf(chord)[index % 3] + 12 * octave);
    }

    /// <summary>Returns the frequency of a note such as "C4", which is middle C.</summary>
    public static double Hertz(string note)
    {
        const int semitonesFromCToA = 9;
        var octavesAboveMiddle = note[^1] - '4';
        return Hertz(SemitonesAboveC(note[..^1]) - semitonesFromCToA + 12 * octavesAboveMiddle);
    }

    /// <summary>Returns the notes of a chord, in semitones above A.</summary>
    static int[] SemitonesOf(string chord)
    {
        chord = chord.Split('/')[0];
        var hasAccidental = chord is [_, '#' or 'b', ..];
        var rootLength = hasAccidental ? 2 : 1;
        var root = SemitonesAboveA(chord[..rootLength]);
        var kind = chord[rootLength..];
        return [.. ChordKinds[kind].Select(semitones => root + semitones)];
    }

    /// <param name="semitonesFromA">Distance from the A above middle C.</param>
    static double Hertz(int semitonesFromA) => 440 * Math.Pow(2, semitonesFromA / 12.0);

    /// <summary>Returns the distance of a note from the next lower A. C is three semitones above A.</summary>
    static int SemitonesAboveA(string note) => (SemitonesAboveC(note) + 3) % 12;

    static int SemitonesAboveC(string note)
    {
        const string keys = "C D EF G A B"; // The spaces are the black keys.
        var accidental = note[1..] switch
        {
            "#" => 1,
            "b" => -1,
            _ => 0,
        };
        return keys.IndexOf(note[0]) + accidental;
    }
}
