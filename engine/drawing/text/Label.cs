using System.Text;

namespace Whale.Engine;

/// <summary>Shows text. The label is as large as its text, unless it has a <see cref="Width"/>.</summary>
public sealed class Label : Drawable
{
    /// <summary>Full-width punctuation whose right half is empty.</summary>
    const string HalfEmpty = "！？，。、；：";

    /// <summary>Characters that can't start a line, and characters that can't end one.</summary>
    const string Closing = HalfEmpty + "）》〉」』】”’…—·,.!?:;)%", Opening = "（《〈「『【“‘(";

    readonly List<MarkupParser.StyledCharacter> characters = [];
    readonly List<PlacedGlyph> glyphs = [];
    readonly List<TextLine> lines = [];
    string text = "";
    bool hasMarkup = true;
    float fontSize = 44;
    float digitScale = 1;
    Weight weight = Weight.Bold;
    float width;
    float maxWidth;
    bool shrinks;
    float align = 0.5f;
    Rect padding;

    /// <summary>A glyph and its origin on the baseline, measured from the bottom left of the label.</summary>
    /// <param name="Index">Index of the character in the text.</param>
    internal readonly record struct PlacedGlyph(int Index, Weight Weight, ushort Glyph, Vector2 At, float Width, float Scale, Color? Color);

    /// <param name="Scale">Scale of the line's largest glyph, relative to the font size of the label.</param>
    readonly record struct TextLine(float Width, float Scale);

    public string Text
    {
        get => text;
        set
        {
            if (text == value) return;
            text = value;
            Arrange();
        }
    }

    /// <summary>
    /// Whether tags in the text change its look: <c>&lt;b&gt;</c>, <c>&lt;size=60&gt;</c> and <c>&lt;color=#FF7A59&gt;</c>, each with an
    /// end tag such as <c>&lt;/b&gt;</c>. If not, tags are shown like other text.
    /// </summary>
    public bool HasMarkup
    {
        get => hasMarkup;
        set => Set(ref hasMarkup, value);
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

    /// <summary>Factor by which digits are larger than the rest of the text.</summary>
    public float DigitScale
    {
        get => digitScale;
        set => Set(ref digitScale, value);
    }

    /// <summary>Width of the label, or 0 to fit the text. Text that is too wide wraps or shrinks.</summary>
    public float Width
    {
        get => width;
        set => Set(ref width, value);
    }

    /// <summary>Maximum width of a label without a fixed <see cref="Width"/>. By default, there is no limit.</summary>
    public float MaxWidth
    {
        get => maxWidth;
        set => Set(ref maxWidth, value);
    }

    /// <summary>Whether text that is too wide shrinks instead of wrapping.</summary>
    public bool Shrinks
    {
        get => shrinks;
        set => Set(ref shrinks, value);
    }

    /// <summary>Alignment of the lines: 0 is left, 0.5 is centred, 1 is right.</summary>
    public float Align
    {
        get => align;
        set => Set(ref align, value);
    }

    /// <summary>Padding around the text. Min holds the left and bottom padding, Max the right and top padding.</summary>
    public Rect Padding
    {
        get => padding;
        set => Set(ref padding, value);
    }

    public Color Outline { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }

    internal List<PlacedGlyph> Glyphs => glyphs;

    /// <summary>Font size as shown. It is smaller than <see cref="FontSize"/> if the text had to shrink.</summary>
    internal float ShownSize { get; private set; }

    float Room => width > 0 ? width : maxWidth;

    internal override void Attach(Node node)
    {
        base.Attach(node);
        Arrange();
    }

    protected internal override void Draw(Painter painter) => painter.Draw(this);
    protected internal override void Preload(Painter painter) => Draw(painter);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Arrange();
    }

    /// <summary>Returns the position of a caret in front of a character. It is on the baseline, in the node's local space.</summary>
    public Vector2 CaretBefore(int index)
    {
        var next = glyphs.FindIndex(glyph => glyph.Index >= index);
        var last = next < 0 ? glyphs.Count - 1 : next - 1;
        var isFirstOfLine = last < 0 || text[index - 1] == '\n';
        var at = isFirstOfLine && next >= 0 ? glyphs[next].At
            : last >= 0 ? glyphs[last].At + new Vector2(glyphs[last].Width, 0)
            : padding.Min + new Vector2(width * align, ShownSize * (Typeface.LineHeight - Typeface.Baseline));
        return at - Pivot * Size;
    }

    /// <summary>Computes the position of each glyph and the size of the label.</summary>
    void Arrange()
    {
        if (!Node) return;
        MarkupParser.Parse(text, hasMarkup, characters);
        ShownSize = fontSize;
        if (shrinks && Room > 0) ShownSize *= MathF.Min(1, Room / MathF.Max(0.01f, Measure()));
        BreakLines();

        var full = MathF.Max(width, lines.Max(line => line.Width));
        var height = lines.Sum(line => line.Scale) * ShownSize * Typeface.LineHeight;
        Size = padding.Min + new Vector2(full, height) + padding.Max;

        var (top, shown) = (height, 0);
        for (var i = 0; i < glyphs.Count; i++)
        {
            var line = (int)glyphs[i].At.Y;
            for (; shown < line; shown++) top -= lines[shown].Scale * ShownSize * Typeface.LineHeight;
            var aside = (full - lines[line].Width) * align;
            var baseline = top - lines[line].Scale * ShownSize * Typeface.Baseline;
            glyphs[i] = glyphs[i] with { At = padding.Min + new Vector2(glyphs[i].At.X + aside, baseline) };
            if (glyphs[i].Glyph == 0) LogMissingGlyph(glyphs[i].Index);
        }
    }

    /// <summary>
    /// Logs that the font lacks a character, for which the label shows a box. The log must not contain the text, which may be a password.
    /// </summary>
    void LogMissingGlyph(int index) =>
        Log.Error($"[Label] The font lacks the character at position {index + 1} of the text on the node \"{Node}\". Use another character.");

    /// <summary>Wraps the text into lines and stores each glyph's line number in its y.</summary>
    void BreakLines()
    {
        glyphs.Clear();
        lines.Clear();
        var (pen, lastBreak, emptyEnd, before) = (0f, 0, 0f, '\n');
        foreach (var character in characters)
        {
            if (character.Rune.Value == '\n')
            {
                EndLine(glyphs.Count);
                before = '\n';
                continue;
            }
            var next = Place(character);
            var symbol = character.Rune.IsBmp ? (char)character.Rune.Value : '\uFFFF';
            if (before is ' ' or '-' or > '\u2E80' && !Opening.Contains(before) && !Closing.Contains(symbol)) lastBreak = glyphs.Count;
            before = symbol;
            if (Room > 0 && pen > 0 && pen + next.Width > Room + 0.01f && character.Rune.Value != ' ')
                EndLine(lastBreak > 0 ? lastBreak : glyphs.Count);
            glyphs.Add(next with { At = new(pen, lines.Count) });
            pen += next.Width;
            emptyEnd = HalfEmpty.Contains(symbol) ? next.Width / 2 : 0;
        }
        EndLine(glyphs.Count);

        void EndLine(int end)
        {
            var (lineWidth, scale) = (end < glyphs.Count ? glyphs[end].At.X : pen, 0f);
            for (var i = end - 1; i >= 0 && (int)glyphs[i].At.Y == lines.Count; i--) scale = MathF.Max(scale, glyphs[i].Scale);
            lines.Add(new(end < glyphs.Count ? lineWidth : lineWidth - emptyEnd, scale > 0 ? scale : 1));
            for (var i = end; i < glyphs.Count; i++)
                glyphs[i] = glyphs[i] with { At = new(glyphs[i].At.X - lineWidth, lines.Count) };
            pen -= lineWidth;
            lastBreak = 0;
        }
    }

    PlacedGlyph Place(MarkupParser.StyledCharacter character)
    {
        var shape = character.IsBold ? Weight.Black : weight;
        var known = Typeface.Of(shape)[character.Rune];
        var scale = (character.Size > 0 ? character.Size / fontSize : 1) * (Rune.IsDigit(character.Rune) ? digitScale : 1);
        return new(character.Index, shape, known.Glyph, default, known.Width * scale * ShownSize, scale, character.Color);
    }

    /// <summary>Returns the width of the longest line before wrapping.</summary>
    float Measure()
    {
        var (widest, pen) = (0f, 0f);
        foreach (var character in characters)
        {
            pen = character.Rune.Value == '\n' ? 0 : pen + Place(character).Width;
            widest = MathF.Max(widest, pen);
        }
        return widest;
    }
}
