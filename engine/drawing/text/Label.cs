using System.Text;

namespace Whale.Engine;

/// <summary>Shows a text. The label is as large as its text, unless it has a <see cref="Width"/>.</summary>
public sealed class Label : Drawable
{
    /// <summary>Full-width punctuation whose right half is empty. At the end of a line, the empty half isn't counted.</summary>
    const string HalfEmpty = "！？，。、；：";

    /// <summary>Characters that can't start a line, and characters that can't end one.</summary>
    const string Closing = HalfEmpty + "）》〉」』】”’…—·,.!?:;)%", Opening = "（《〈「『【“‘(";

    readonly List<MarkedText.Letter> read = [];
    readonly List<Placed> letters = [];
    readonly List<TextLine> lines = [];
    string text = "";
    bool hasMarks = true;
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
    internal readonly record struct Placed(int Index, Weight Weight, ushort Glyph, Vector2 At, float Width, float Scale, Color? Color);

    /// <param name="Scale">Scale of the largest glyph in the line.</param>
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
    public bool HasMarks
    {
        get => hasMarks;
        set => Set(ref hasMarks, value);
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

    /// <summary>Digits are larger than the rest of the text by this factor.</summary>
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

    /// <summary>Largest width of a label whose <see cref="Width"/> is 0. By default, there is no limit.</summary>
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

    internal List<Placed> Letters => letters;

    /// <summary>Font size as shown. It is smaller than <see cref="FontSize"/> if the text had to shrink.</summary>
    internal float ShownSize { get; private set; }

    float Room => width > 0 ? width : maxWidth;

    internal override void Attach(Node node)
    {
        base.Attach(node);
        Arrange();
    }

    protected internal override void Draw(Painter painter) => painter.Draw(this);
    protected internal override void Prepare(Painter painter) => Draw(painter);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Arrange();
    }

    /// <summary>Returns the position of a caret in front of a character. It is on the baseline, in the node's local space.</summary>
    public Vector2 CaretBefore(int index)
    {
        var next = letters.FindIndex(letter => letter.Index >= index);
        var last = next < 0 ? letters.Count - 1 : next - 1;
        var isFirstOfLine = last < 0 || text[index - 1] == '\n';
        var at = isFirstOfLine && next >= 0 ? letters[next].At
            : last >= 0 ? letters[last].At + new Vector2(letters[last].Width, 0)
            : padding.Min + new Vector2(width * align, ShownSize * (Typeface.LineHeight - Typeface.Baseline));
        return at - Pivot * Size;
    }

    /// <summary>Computes the position of each glyph and the size of the label.</summary>
    void Arrange()
    {
        if (!Node) return;
        MarkedText.Read(text, hasMarks, read);
        ShownSize = fontSize;
        if (shrinks && Room > 0) ShownSize *= MathF.Min(1, Room / MathF.Max(0.01f, Measure()));
        BreakLines();

        var full = MathF.Max(width, lines.Max(line => line.Width));
        var height = lines.Sum(line => line.Scale) * ShownSize * Typeface.LineHeight;
        Size = padding.Min + new Vector2(full, height) + padding.Max;

        var (top, shown) = (height, 0);
        for (var i = 0; i < letters.Count; i++)
        {
            var line = (int)letters[i].At.Y;
            for (; shown < line; shown++) top -= lines[shown].Scale * ShownSize * Typeface.LineHeight;
            var aside = (full - lines[line].Width) * align;
            var baseline = top - lines[line].Scale * ShownSize * Typeface.Baseline;
            letters[i] = letters[i] with { At = padding.Min + new Vector2(letters[i].At.X + aside, baseline) };
            if (letters[i].Glyph == 0) LogMissingGlyph(letters[i].Index);
        }
    }

    /// <summary>Logs a character that the font lacks. The label shows a box instead.</summary>
    void LogMissingGlyph(int index)
    {
        Rune.TryGetRuneAt(text, index, out var letter);
        Log.Error($"[Label] The font has no \"{letter}\", which is in \"{text}\".");
    }

    /// <summary>Wraps the text into lines. A glyph's y is the index of its line until <see cref="Arrange"/> sets its position.</summary>
    void BreakLines()
    {
        letters.Clear();
        lines.Clear();
        var (pen, lastBreak, emptyEnd, before) = (0f, 0, 0f, '\n');
        foreach (var letter in read)
        {
            if (letter.Rune.Value == '\n')
            {
                EndLine(letters.Count);
                before = '\n';
                continue;
            }
            var next = Place(letter);
            var sign = letter.Rune.IsBmp ? (char)letter.Rune.Value : '\uFFFF';
            if (before is ' ' or '-' or > '\u2E80' && !Opening.Contains(before) && !Closing.Contains(sign)) lastBreak = letters.Count;
            before = sign;
            if (Room > 0 && pen > 0 && pen + next.Width > Room + 0.01f && letter.Rune.Value != ' ')
                EndLine(lastBreak > 0 ? lastBreak : letters.Count);
            letters.Add(next with { At = new(pen, lines.Count) });
            pen += next.Width;
            emptyEnd = HalfEmpty.Contains(sign) ? next.Width / 2 : 0;
        }
        EndLine(letters.Count);

        void EndLine(int end)
        {
            var (lineWidth, scale) = (end < letters.Count ? letters[end].At.X : pen, 0f);
            for (var i = end - 1; i >= 0 && (int)letters[i].At.Y == lines.Count; i--) scale = MathF.Max(scale, letters[i].Scale);
            lines.Add(new(end < letters.Count ? lineWidth : lineWidth - emptyEnd, scale > 0 ? scale : 1));
            for (var i = end; i < letters.Count; i++)
                letters[i] = letters[i] with { At = new(letters[i].At.X - lineWidth, lines.Count) };
            pen -= lineWidth;
            lastBreak = 0;
        }
    }

    Placed Place(MarkedText.Letter letter)
    {
        var shape = letter.IsBold ? Weight.Black : weight;
        var known = Typeface.Of(shape)[letter.Rune];
        var scale = (letter.Size > 0 ? letter.Size / fontSize : 1) * (Rune.IsDigit(letter.Rune) ? digitScale : 1);
        return new(letter.Index, shape, known.Glyph, default, known.Width * scale * ShownSize, scale, letter.Color);
    }

    /// <summary>Returns the width of the longest line before wrapping.</summary>
    float Measure()
    {
        var (widest, pen) = (0f, 0f);
        foreach (var letter in read)
        {
            pen = letter.Rune.Value == '\n' ? 0 : pen + Place(letter).Width;
            widest = MathF.Max(widest, pen);
        }
        return widest;
    }
}
