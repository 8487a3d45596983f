namespace Whale.Kit;

/// <summary>A word of a score: when it comes and how long it is held, in bars.</summary>
readonly record struct Written(string Word, double At, double Held);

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

    public static List<Written> Read(string text)
    {
        var read = new List<Written>();
        var at = 0.0;
        foreach (var bar in Bars(text))
        {
            var words = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            foreach (var word in words)
            {
                var length = 1.0 / words.Length;
                if (word == "-") read[^1] = read[^1] with { Held = read[^1].Held + length };
                else read.Add(new(word, at, length));
                at += length;
            }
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
