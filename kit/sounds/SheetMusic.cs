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
    const double Strum = 0.012;

    /// <summary>Largest random delay of a note, in seconds. Without such delays the tune would sound mechanical.</summary>
    const double Unevenness = 0.012;

    static readonly Dictionary<string, int[]> Chords = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
    };

    readonly string[] lines;
    readonly double bar;

    public SheetMusic(string text)
    {
        lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var pace = Words(lines[0]);
        bar = 60.0 * int.Parse(pace[4]) / int.Parse(pace[0]);
        Seconds = (float)(bar * BarsInSection * (Words(lines[1]).Length - 1));
    }

    public float Seconds { get; }

    /// <summary>The notes of each instrument, with the instrument's volume.</summary>
    public IEnumerable<(Instrument Instrument, float Volume, Note[] Notes)> Parts
    {
        get
        {
            var rows = lines.Skip(1).TakeWhile(line => !line.Contains(':')).Select(Words).ToList();
            var phrases = Phrases(lines.Skip(1 + rows.Count));
            var harmony = rows[0].Skip(1).Select(name => Bars(phrases[name])).ToList();
            return rows.Skip(1).Select(row =>
            {
                var notes = row.Skip(2).Index().Where(cell => cell.Item != ".").SelectMany(cell => Section(cell.Index, phrases[cell.Item], harmony[cell.Index]));
                return (Enum.Parse<Instrument>(row[0]), float.Parse(row[1], CultureInfo.InvariantCulture), notes.ToArray());
            });
        }
    }

    static Dictionary<string, string> Phrases(IEnumerable<string> lines)
    {
        var phrases = new Dictionary<string, string>();
        var name = "";
        foreach (var line in lines)
        {
            var colon = line.IndexOf(':');
            if (colon > 0) phrases.Add(name = line[..colon], "");
            phrases[name] += line[(colon + 1)..] + "|";
        }
        return phrases;
    }

    IEnumerable<Note> Section(int number, string phrase, string[] harmony)
    {
        var bars = Bars(phrase).Length;
        if (harmony.Length != BarsInSection || BarsInSection % bars != 0) throw new FormatException($"A phrase of {bars} bars with {harmony.Length} bars of harmony doesn't fill a section of {BarsInSection} bars: {phrase}");
        var random = new Random(number);
        for (var from = 0; from < BarsInSection; from += bars)
            foreach (var note in Read(phrase, bar, harmony[from..], (number * BarsInSection + from) * bar))
                yield return note with { Start = note.Start + Unevenness * random.NextDouble(), Volume = note.Volume * (0.9f + 0.2f * random.NextSingle()) };
    }

    /// <summary>
    /// Parses a phrase such as "C5 - E5 . | G5 A5". Bars are separated by "|", and each bar is divided equally among its symbols. "-"
    /// extends the previous note, and "." is a rest.
    /// </summary>
    /// <param name="bar">Duration of a bar in seconds.</param>
    /// <param name="harmony">The chord of each bar.</param>
    public static Note[] Read(string phrase, double bar, string[]? harmony = null, double start = 0)
    {
        var notes = new List<Note>();
        var struck = 0;
        foreach (var (index, symbols) in Bars(phrase).Select(Words).Index())
            foreach (var (position, symbol) in symbols.Index())
            {
                var length = bar / symbols.Length;
                if (symbol == "-")
                    for (var i = notes.Count - struck; i < notes.Count; i++) notes[i] = notes[i] with { Duration = notes[i].Duration + length };
                else
                {
                    var pitches = Pitches(symbol, harmony?[index] ?? "C").ToList();
                    struck = pitches.Count;
                    foreach (var (i, hertz) in pitches.Index())
                        notes.Add(new(hertz, start + index * bar + position * length + i * Strum, length, Accent(position, symbols.Length)));
                }
            }
        return [.. notes];
    }

    static string[] Bars(string text) => text.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    static string[] Words(string text) => text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Returns the relative volume of a note. The note at the start of a bar is the loudest, and the one in its middle the second loudest.
    /// </summary>
    static float Accent(int index, int symbols) => index == 0 ? 1 : 2 * index == symbols ? 0.9f : 0.8f;

    /// <summary>
    /// Returns the frequencies of a symbol in a phrase:
    /// - "Bb4" is a note, and "x" is a drum beat.
    /// - "chord" is the whole chord of the bar, close to middle C.
    /// - A number is a single note of that chord, counted upwards from the bass note.
    /// </summary>
    static IEnumerable<double> Pitches(string symbol, string chord) => symbol switch
    {
        "." => [],
        "x" => [Hertz(0)],
        // Leaves out the root of a seventh chord, because the root would clash with the seventh.
        "chord" => Tones(chord) is var tones ? tones.TakeLast(3).Select(tone => (tone + 2) % 12 - 14).Order().Select(Hertz) : [],
        "1" when chord.Contains('/') => [Hertz((Key(chord.Split('/')[1]) + 3) % 12 - 24)],
        [>= '1' and <= '9'] => [Hertz(Tones(chord)[(symbol[0] - '1') % 3] + 12 * ((symbol[0] - '1') / 3) - 24)],
        _ => [Hertz(symbol)],
    };

    public static double Hertz(string note) => Hertz(Key(note[..^1]) - 9 + 12 * (note[^1] - '4'));

    /// <summary>Returns the notes of a chord, in semitones above A.</summary>
    static int[] Tones(string chord)
    {
        chord = chord.Split('/')[0];
        var nameLength = chord.Length > 1 && chord[1] is '#' or 'b' ? 2 : 1;
        var root = (Key(chord[..nameLength]) + 3) % 12;
        return [.. Chords[chord[nameLength..]].Select(tone => root + tone)];
    }

    static double Hertz(int stepsFromA) => 440 * Math.Pow(2, stepsFromA / 12.0);

    /// <summary>Returns the number of semitones from C up to a note.</summary>
    static int Key(string name) => "C D EF G A B".IndexOf(name[0]) + (name[1..] switch { "#" => 1, "b" => -1, _ => 0 });
}
