using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Whale.Engine;

/// <summary>
/// Parses the tags that change the look of a text: <c>&lt;b&gt;</c>, <c>&lt;size=60&gt;</c> and <c>&lt;color=#FF7A59&gt;</c>.
/// </summary>
static partial class MarkedText
{
    /// <param name="Index">Index of the character in the text.</param>
    /// <param name="Size">Font size, or 0 for the label's own.</param>
    /// <param name="Color">Replaces the label's tint, unless it is null.</param>
    public readonly record struct Letter(Rune Rune, int Index, float Size, Color? Color, bool IsBold);

    public static void Read(string text, bool hasMarks, List<Letter> letters)
    {
        letters.Clear();
        var look = default(Letter);
        Stack<Letter>? outer = null;
        for (var i = 0; i < text.Length;)
        {
            if (hasMarks && text[i] == '<' && Mark().Match(text, i) is { Success: true } mark)
            {
                i += mark.Length;
                if (mark.Groups["end"].Success) look = outer?.Count > 0 ? outer.Pop() : look;
                else
                {
                    (outer ??= []).Push(look);
                    look = With(look, mark.Groups);
                }
                continue;
            }
            if (!Rune.TryGetRuneAt(text, i, out var rune)) rune = Rune.ReplacementChar;
            letters.Add(look with { Rune = rune, Index = i });
            i += rune == Rune.ReplacementChar ? 1 : rune.Utf16SequenceLength;
        }
    }

    static Letter With(Letter look, GroupCollection mark) =>
        mark["size"].Success ? look with { Size = float.Parse(mark["size"].ValueSpan, CultureInfo.InvariantCulture) }
        : mark["color"].Success ? look with { Color = Color.Hex(mark["color"].Value) }
        : look with { IsBold = true };

    [GeneratedRegex(@"\G<(b|size=(?<size>\d+(\.\d+)?)|color=(?<color>#[\dA-Fa-f]{6}([\dA-Fa-f]{2})?)|(?<end>/(b|size|color)))>")]
    private static partial Regex Mark();
}
