namespace Whale.Kit;

/// <summary>
/// Music as text. Bar lines stand between the bars, and the words of a bar share it evenly: "C5 - E5 . | G5 A5".
/// "-" holds the note before it on, "." is silence.
/// </summary>
static class Score
{
    static readonly Dictionary<string, int[]> Chords = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["7"] = [0, 4, 10],
        ["m7"] = [0, 3, 10],
        ["maj7"] = [0, 4, 11],
    };

    public static string[] Bars(string text) =>
        text.Split(['|', '\n'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>The words of a score, when they come and how long they are held, in bars.</summary>
    public static List<(string Word, double At, double Held)> Read(string text)
    {
        var read = new List<(string Word, double At, double Held)>();
        foreach (var (bar, words) in Bars(text).Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Index())
            foreach (var (place, word) in words.Index())
            {
                var length = 1.0 / words.Length;
                if (word == "-") read[^1] = read[^1] with { Held = read[^1].Held + length };
                else read.Add((word, bar + place * length, length));
            }
        return read;
    }

    /// <summary>
    /// The pitches of a word: a note such as "Bb4"; a tone of the chord, counted upwards from 1, its root below middle C; or
    /// the whole "chord", closely around middle C, so that each of its tones moves little from chord to chord.
    /// </summary>
    public static IEnumerable<double> Pitches(string word, string chord) => word switch
    {
        "." => [],
        "chord" => Tones(chord).Select(tone => Hertz((tone + 2) % 12 - 14)),
        [>= '1' and <= '9'] => [Hertz(Tones(chord)[(word[0] - '1') % 3] + 12 * ((word[0] - '1') / 3) - 24)],
        _ => [Hertz(Key(word[..^1]) - 9 + 12 * (word[^1] - '4'))],
    };

    /// <summary>Half steps above the A below the chord's root.</summary>
    static int[] Tones(string chord)
    {
        var nameLength = chord.Length > 1 && chord[1] is '#' or 'b' ? 2 : 1;
        var root = (Key(chord[..nameLength]) + 3) % 12;
        return [.. Chords[chord[nameLength..]].Select(tone => root + tone)];
    }

    static double Hertz(int stepsFromA) => 440 * Math.Pow(2, stepsFromA / 12.0);

    /// <summary>Half steps above C.</summary>
    static int Key(string name) => "C D EF G A B".IndexOf(name[0]) + (name[1..] switch { "#" => 1, "b" => -1, _ => 0 });
}
