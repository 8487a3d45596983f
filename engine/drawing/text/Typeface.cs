using System.Collections.Concurrent;
using System.Text;
using SkiaSharp;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>One weight of the app's font, with the glyph and width of each character.</summary>
sealed class Typeface
{
    public const float LineHeight = 1.3f;

    /// <summary>Distance from the top of a line to its baseline. Like <see cref="LineHeight"/>, it is for font size 1.</summary>
    public const float TopToBaseline = 1.01f;

    static readonly ConcurrentDictionary<Weight, Typeface> Loaded = new();

    readonly ConcurrentDictionary<Rune, GlyphMetrics> glyphs = new();

    Typeface(Weight weight) => SkiaTypeface = SKTypeface.FromFile(AppFiles.PathOf(weight + ".ttf"));

    public SKTypeface SkiaTypeface { get; }

    public static Typeface Of(Weight weight) => Loaded.GetOrAdd(weight, static weight => new Typeface(weight));

    /// <summary>Returns a similar character for some symbols that the font lacks.</summary>
    static Rune ReplaceMissing(Rune rune) => rune.Value switch
    {
        '✗' or '✘' or '❌' => new Rune('×'),
        '✅' => new Rune('✓'),
        _ => rune,
    };

    public GlyphMetrics this[Rune rune] => glyphs.GetOrAdd(rune, Measure, SkiaTypeface);

    static GlyphMetrics Measure(Rune rune, SKTypeface typeface)
    {
        // A large size gives exact widths.
        const float size = 1000;
        using var font = new SKFont(typeface, size);
        var glyphId = font.GetGlyph(ReplaceMissing(rune).Value);
        return new GlyphMetrics(glyphId, font.MeasureText([glyphId]) / size);
    }
}

/// <summary>A glyph of a font, with its width at font size 1.</summary>
readonly record struct GlyphMetrics(ushort GlyphId, float Width);
