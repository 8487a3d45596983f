using System.Numerics;
using System.Text;

namespace Whale.Engine;

/// <summary>Shows a text. The label is as large as its text, unless it is given a width.</summary>
public sealed class Label : Drawable
{
    /// <summary>Signs that fill the left half of their square only. At the end of a line that half is what counts.</summary>
    const string HalfEmpty = "！？，。、；：";

    readonly List<Placed> letters = [];
    readonly List<float> lineWidths = [];
    string text = "";
    float fontSize = 44;
    float digitScale = 1;
    Weight weight = Weight.Bold;
    float width;
    float maxWidth;
    bool shrinks;
    float align = 0.5f;
    Rect padding;

    /// <summary>One letter and where it stands: from the left of the label and the baseline, y up.</summary>
    internal readonly record struct Placed(ushort Glyph, Vector2 At, float Scale);

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            Set();
        }
    }

    public float FontSize
    {
        get => fontSize;
        set => Set(ref fontSize, value);
    }

    public Weight Weight
    {
        get => weight;
        set => Set(ref weight, value);
    }

    /// <summary>How many times larger than the rest of the text its digits are.</summary>
    public float DigitScale
    {
        get => digitScale;
        set => Set(ref digitScale, value);
    }

    /// <summary>0 for as wide as the text is; otherwise lines are broken to fit, or the text shrinks.</summary>
    public float Width
    {
        get => width;
        set => Set(ref width, value);
    }

    /// <summary>Where the width is left to the text, the most that it may take; 0 for no end.</summary>
    public float MaxWidth
    {
        get => maxWidth;
        set => Set(ref maxWidth, value);
    }

    /// <summary>Whether a text that is too wide gets smaller instead of more lines.</summary>
    public bool Shrinks
    {
        get => shrinks;
        set => Set(ref shrinks, value);
    }

    /// <summary>Where shorter lines stand: 0 left, 0.5 in the middle, 1 right.</summary>
    public float Align
    {
        get => align;
        set => Set(ref align, value);
    }

    /// <summary>Room around the text that belongs to the label: at the left and below in Min, at the right and above in Max.</summary>
    public Rect Padding
    {
        get => padding;
        set => Set(ref padding, value);
    }

    public Color Outline { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }

    internal List<Placed> Letters => letters;

    /// <summary>The size of the letters as shown, smaller than <see cref="FontSize"/> where the text had to shrink.</summary>
    internal float ShownSize { get; private set; }

    float Room => width > 0 ? width : maxWidth;

    internal override void Attach(Node node)
    {
        base.Attach(node);
        Set();
    }

    protected internal override void Draw(Painter painter) => painter.Draw(this);
    protected internal override void Prepare(Painter painter) => Draw(painter);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Set();
    }

    /// <summary>Puts every letter in its place.</summary>
    void Set()
    {
        if (!Node) return;
        var face = Typeface.Of(weight);
        ShownSize = shrinks && Room > 0 ? MathF.Min(fontSize, Room / MathF.Max(0.01f, Measure(face))) : fontSize;
        BreakLines(face);

        var full = MathF.Max(width, lineWidths.Max());
        var lineHeight = ShownSize * Typeface.LineHeight * digitScale;
        Size = padding.Min + new Vector2(full, lineWidths.Count * lineHeight) + padding.Max;
        for (var i = 0; i < letters.Count; i++)
        {
            var (x, line) = (letters[i].At.X, (int)letters[i].At.Y);
            x += (full - lineWidths[line]) * align;
            var y = (lineWidths.Count - line) * lineHeight - ShownSize * Typeface.Baseline * digitScale;
            letters[i] = letters[i] with { At = padding.Min + new Vector2(x, y) };
        }
    }

    /// <summary>Gives every letter its distance from the start of its line, and as y the number of the line.</summary>
    void BreakLines(Typeface face)
    {
        letters.Clear();
        lineWidths.Clear();
        var (pen, lastBreak, emptyEnd) = (0f, 0, 0f);
        foreach (var rune in text.EnumerateRunes())
        {
            var letter = face[rune];
            var scale = ScaleOf(rune);
            var advance = letter.Width * ShownSize * scale;
            if (rune.Value == '\n') EndLine(letters.Count);
            else
            {
                if (Room > 0 && pen > 0 && pen + advance > Room + 0.01f && rune.Value != ' ')
                    EndLine(lastBreak > 0 ? lastBreak : letters.Count);
                letters.Add(new Placed(letter.Glyph, new Vector2(pen, lineWidths.Count), scale));
                pen += advance;
                emptyEnd = rune.IsBmp && HalfEmpty.Contains((char)rune.Value) ? advance / 2 : 0;
                if (rune.Value is ' ' or '-' or > 0x2E80) lastBreak = letters.Count;
            }
        }
        EndLine(letters.Count);

        void EndLine(int end)
        {
            var lineWidth = end < letters.Count ? letters[end].At.X : pen;
            lineWidths.Add(end < letters.Count ? lineWidth : lineWidth - emptyEnd);
            for (var i = end; i < letters.Count; i++)
                letters[i] = letters[i] with { At = new(letters[i].At.X - lineWidth, lineWidths.Count) };
            pen -= lineWidth;
            lastBreak = 0;
        }
    }

    float ScaleOf(Rune rune) => Rune.IsDigit(rune) ? digitScale : 1;

    /// <summary>The width of the longest line of the text as written, for letters of size 1.</summary>
    float Measure(Typeface face)
    {
        var (widest, pen) = (0f, 0f);
        foreach (var rune in text.EnumerateRunes())
        {
            pen = rune.Value == '\n' ? 0 : pen + face[rune].Width * ScaleOf(rune);
            widest = MathF.Max(widest, pen);
        }
        return widest;
    }
}
