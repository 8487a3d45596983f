using System.Globalization;

namespace Whale.Engine;

public static class TextExtensions
{
    /// <summary>Cuts off the end of a text that is too long, but never in the middle of an emoji.</summary>
    /// <param name="maxLength">Maximum length of the result, including the ellipsis.</param>
    /// <param name="ellipsis">Added to a text that was cut off, such as "...".</param>
    public static string Truncate(this string text, int maxLength, string ellipsis = "")
    {
        if (text.Length <= maxLength) return text;

        var availableLength = maxLength - ellipsis.Length;
        var length = 0;
        while (true)
        {
            // An emoji consists of several chars.
            var nextLength = length + StringInfo.GetNextTextElementLength(text, length);
            if (nextLength > availableLength) return text[..length] + ellipsis;
            length = nextLength;
        }
    }

    /// <summary>Removes characters that the app's font lacks, such as most emojis.</summary>
    public static string WithoutMissingCharacters(this string text)
    {
        var font = Typeface.Of(Weight.Bold);
        var availableCharacters = text.EnumerateRunes().Where(rune => rune.Value == '\n' || font[rune].GlyphId != 0);
        return string.Concat(availableCharacters);
    }
}
