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
    public const float Baseline = 1.01f;

    static readonly ConcurrentDictionary<Weight, Typeface> Loaded = new();

    readonly ConcurrentDictionary<Rune, GlyphMetrics> glyphs = new();

    Typeface(Weight weight) => Font = SKTypeface.FromFile(AppFiles.PathOf(weight + ".ttf"));

    public SKTypeface Font { get; }

    public static Typeface Of(Weight weight) => Loaded.GetOrAdd(weight, static weight => new Typeface(weight));

    /// <summary>Returns a similar character for some symbols that the font lacks.</summary>
    static Rune Known(Rune rune) => rune.Value switch
    {
        '✗' or '✘' or '❌' => new Rune('×'),
        '✅' => new Rune('✓'),
        _ => rune,
    };

    public GlyphMetrics this[Rune rune] => glyphs.GetOrAdd(rune, static (rune, font) =>
    {
        using var sizer = new SKFont(font, 1000);
        var glyph = sizer.GetGlyph(Known(rune).Value);
        return new GlyphMetrics(glyph, sizer.MeasureText([glyph]) / 1000);
    }, Font);
}

/// <summary>A glyph of a font, with its width at font size 1.</summary>
readonly record struct GlyphMetrics(ushort Glyph, float Width);
