using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Whale.Engine;

/// <summary>
/// Parses the tags that change the look of a text: <c>&lt;b&gt;</c>, <c>&lt;size=60&gt;</c> and <c>&lt;color=#FF7A59&gt;</c>.
/// </summary>
static partial class MarkupParser
{
    /// <param name="Index">Index of the character in the text.</param>
    /// <param name="Size">Font size, or 0 for the font size of the label.</param>
    /// <param name="Color">Colour of the character, or null for the label's tint.</param>
    public readonly record struct StyledCharacter(Rune Rune, int Index, float Size, Color? Color, bool IsBold);

    public static void Parse(string text, bool hasMarkup, List<StyledCharacter> characters)
    {
        characters.Clear();

        // Each character is a copy of this one with its own rune and index. Tags change everything else.
        var style = default(StyledCharacter);
        Stack<StyledCharacter>? outerStyles = null;
        var position = 0;
        while (position < text.Length)
        {
            if (hasMarkup && text[position] == '<' && Tag().Match(text, position) is { Success: true } tag)
            {
                position += tag.Length;
                var isEndTag = tag.Groups["end"].Success;
                if (!isEndTag)
                {
                    outerStyles ??= [];
                    outerStyles.Push(style);
                    style = ApplyTag(tag.Groups, style);
                }
                else if (outerStyles?.Count > 0) style = outerStyles.Pop();
                continue;
            }

            // Half of a surrogate pair isn't a character.
            if (!Rune.TryGetRuneAt(text, position, out var rune)) rune = Rune.ReplacementChar;
            characters.Add(style with { Rune = rune, Index = position });
            position += rune.Utf16SequenceLength;
        }
    }

    static StyledCharacter ApplyTag(GroupCollection tag, StyledCharacter style)
    {
        if (tag["size"].Success) return style with { Size = float.Parse(tag["size"].ValueSpan, CultureInfo.InvariantCulture) };
        if (tag["color"].Success) return style with { Color = Color.Hex(tag["color"].Value) };
        return style with { IsBold = tag["bold"].Success };
    }

    [GeneratedRegex(@"
        \G<(
            (?<bold>b)
            | size=(?<size>\d+(\.\d+)?)
            | color=(?<color>\#[\dA-Fa-f]{6}([\dA-Fa-f]{2})?)
            | (?<end>/(b|size|color))
        )>", RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Tag();
}
