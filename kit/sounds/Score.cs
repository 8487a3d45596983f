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

    /// <summary>Nobody plays to the thousandth of a second.</summary>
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

    public Score(string text)
    {
        lines = text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var pace = Words(lines[0]);
        bar = 60.0 * int.Parse(pace[4]) / int.Parse(pace[0]);
        Seconds = (float)(bar * BarsInSection * (Words(lines[1]).Length - 1));
    }

    public float Seconds { get; }

    /// <summary>The rows of the table, as notes.</summary>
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
        if (harmony.Length != BarsInSection || BarsInSection % bars != 0) throw new FormatException($"{bars} bars don't fill a section: {phrase}");
        var random = new Random(number);
        for (var from = 0; from < BarsInSection; from += bars)
            foreach (var note in Read(phrase, bar, harmony[from..], (number * BarsInSection + from) * bar))
                yield return note with { At = note.At + Unevenness * random.NextDouble(), Accent = note.Accent * (0.9f + 0.2f * random.NextSingle()) };
    }

    /// <summary>
    /// The notes of a phrase. Bar lines stand between its bars, and the words of a bar share it evenly: "C5 - E5 . | G5 A5".
    /// "-" holds the note before it on, "." is silence.
    /// </summary>
    /// <param name="bar">In seconds.</param>
    /// <param name="harmony">The chord of each bar.</param>
    public static Note[] Read(string phrase, double bar, string[]? harmony = null, double start = 0)
    {
        var notes = new List<Note>();
        var struck = 0;
        foreach (var (index, words) in Bars(phrase).Select(Words).Index())
            foreach (var (position, word) in words.Index())
            {
                var length = bar / words.Length;
                if (word == "-")
                    for (var i = notes.Count - struck; i < notes.Count; i++) notes[i] = notes[i] with { Held = notes[i].Held + length };
                else
                {
                    var pitches = Pitches(word, harmony?[index] ?? "C").ToList();
                    struck = pitches.Count;
                    foreach (var (i, hertz) in pitches.Index())
                        notes.Add(new(hertz, start + index * bar + position * length + i * Strum, length, Accent(position, words.Length)));
                }
            }
        return [.. notes];
    }

    static string[] Bars(string text) => text.Split('|', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
    static string[] Words(string text) => text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The first note of a bar is the strongest, then the one in its middle.</summary>
    static float Accent(int index, int words) => index == 0 ? 1 : 2 * index == words ? 0.9f : 0.8f;

    /// <summary>
    /// The pitches of a word: a note such as "Bb4"; "x", which will do for a drum; a tone of the chord, counted upwards from its
    /// bass, which lies below middle C; or the whole "chord", closely around middle C, so that each of its tones moves little.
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
