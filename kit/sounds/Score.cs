using System.Globalization;

namespace Whale.Kit;

/// <summary>
/// A tune as text. Its first line says how many beats there are in a minute and in a bar. Below stands a table: a column is a
/// section of eight bars, the first row names its harmony, and each further row what an instrument plays in it and how loud the
/// instrument is to the ear. Then come the phrases that the table names; a short one is repeated until its section is over.
/// </summary>
sealed class Score
{
    const int BarsInSection = 8;

    /// <summary>The tones of a chord are struck one after the other, as on strings.</summary>
    const double Strum = 0.012;

    static readonly Dictionary<string, int[]> Chords = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
    };

    readonly double bar;
    readonly string[][] table;
    readonly Dictionary<string, string> phrases = [];

    public Score(string text)
    {
        var lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var numbers = Words(lines[0]).Where(word => int.TryParse(word, out _)).Select(int.Parse).ToArray();
        bar = 60.0 * numbers[1] / numbers[0];
        table = [.. lines.Skip(1).TakeWhile(line => !line.Contains(':')).Select(Words)];
        var name = "";
        foreach (var line in lines.Skip(1 + table.Length))
        {
            var colon = line.IndexOf(':');
            if (colon > 0) phrases.Add(name = line[..colon], "");
            phrases[name] += line[(colon + 1)..] + "|";
        }
    }

    public float Seconds => (float)(bar * BarsInSection * (table[0].Length - 1));

    /// <summary>The rows of the table, as notes.</summary>
    public IEnumerable<(Instrument Instrument, float Volume, Note[] Notes)> Parts =>
        table.Skip(1).Select(row => (Enum.Parse<Instrument>(row[0]), float.Parse(row[1], CultureInfo.InvariantCulture), Notes(row[2..]).ToArray()));

    IEnumerable<Note> Notes(string[] row) => row.Index().Where(cell => cell.Item != ".").SelectMany(cell =>
    {
        var (harmony, phrase) = (Bars(phrases[table[0][cell.Index + 1]]), phrases[cell.Item]);
        var bars = Bars(phrase).Length;
        if (harmony.Length != BarsInSection || BarsInSection % bars != 0) throw new FormatException($"{bars} bars don't fill a section: {phrase}");
        return Enumerable.Range(0, BarsInSection / bars).SelectMany(time => Read(phrase, bar,
            (at) => harmony[time * bars + at], (cell.Index * BarsInSection + time * bars) * bar));
    });

    /// <summary>
    /// The notes of a phrase. Bar lines stand between its bars, and the words of a bar share it evenly: "C5 - E5 . | G5 A5".
    /// "-" holds the note before it on, "." is silence.
    /// </summary>
    /// <param name="chord">That of each bar.</param>
    public static List<Note> Read(string phrase, double bar, Func<int, string>? chord = null, double start = 0)
    {
        var notes = new List<Note>();
        var struck = 0;
        foreach (var (index, words) in Bars(phrase).Select(Words).Index())
            foreach (var (place, word) in words.Index())
            {
                var length = bar / words.Length;
                if (word == "-")
                    for (var i = notes.Count - struck; i < notes.Count; i++) notes[i] = notes[i] with { Held = notes[i].Held + length };
                else
                {
                    var pitches = Pitches(word, chord?.Invoke(index) ?? "C").ToList();
                    struck = pitches.Count;
                    foreach (var (i, hertz) in pitches.Index())
                        notes.Add(new(hertz, start + index * bar + place * length + i * Strum, length, Accent(place, words.Length)));
                }
            }
        return notes;
    }

    static string[] Bars(string text) => text.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    static string[] Words(string text) => text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The first note of a bar is the strongest, then the one in its middle.</summary>
    static float Accent(int place, int words) => place == 0 ? 1 : 2 * place == words ? 0.9f : 0.8f;

    /// <summary>
    /// The pitches of a word: a note such as "Bb4"; a tone of the chord, counted upwards from its bass, which lies below middle
    /// C; or the whole "chord", closely around middle C, so that each of its tones moves little from chord to chord.
    /// </summary>
    static IEnumerable<double> Pitches(string word, string chord) => word switch
    {
        "." => [],
        "x" => [Hertz(0)],
        // Of four tones the bass has the first one, which would rub against the last.
        "chord" => Tones(chord) is var tones ? tones.TakeLast(3).Select(tone => (tone + 2) % 12 - 14).Order().Select(Hertz) : [],
        "1" when chord.Contains('/') => [Hertz((Key(chord.Split('/')[1]) + 3) % 12 - 24)],
        [>= '1' and <= '9'] => [Hertz(Tones(chord)[(word[0] - '1') % 3] + 12 * ((word[0] - '1') / 3) - 24)],
        _ => [Hertz(word)],
    };

    public static double Hertz(string note) => Hertz(Key(note[..^1]) - 9 + 12 * (note[^1] - '4'));

    /// <summary>Half steps above the A below the chord's root.</summary>
    static int[] Tones(string chord)
    {
        chord = chord.Split('/')[0];
        var nameLength = chord.Length > 1 && chord[1] is '#' or 'b' ? 2 : 1;
        var root = (Key(chord[..nameLength]) + 3) % 12;
        return [.. Chords[chord[nameLength..]].Select(tone => root + tone)];
    }

    static double Hertz(int stepsFromA) => 440 * Math.Pow(2, stepsFromA / 12.0);

    /// <summary>Half steps above C.</summary>
    static int Key(string name) => "C D EF G A B".IndexOf(name[0]) + (name[1..] switch { "#" => 1, "b" => -1, _ => 0 });
}
