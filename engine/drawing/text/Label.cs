using System.Text;

namespace Whale.Engine;

/// <summary>Shows text. The label is as large as its text, unless it has a <see cref="Width"/>.</summary>
public sealed class Label : Drawable
{
    /// <summary>Full-width punctuation whose right half is empty.</summary>
    const string HalfEmptyPunctuation = "！？，。、；：";

    /// <summary>Characters that can't start a line.</summary>
    const string ClosingCharacters = HalfEmptyPunctuation + "）》〉」』】”’…—·,.!?:;)%";

    /// <summary>Characters that can't end a line.</summary>
    const string OpeningCharacters = "（《〈「『【“‘(";

    readonly List<MarkupParser.StyledCharacter> characters = [];
    readonly List<PlacedGlyph> glyphs = [];
    readonly List<TextLine> lines = [];
    string text = "";
    bool hasMarkup = true;
    float fontSize = 44;
    float digitScale = 1;
    float letterSpacing;
    Weight weight = Weight.Bold;
    float width;
    float maxWidth;
    bool shrinks;
    float align = 0.5f;
    Rect padding;

    /// <summary>A glyph and its origin on the baseline, measured from the bottom left of the label.</summary>
    /// <param name="Index">Index of the character in the text.</param>
    /// <param name="Line">Index of the glyph's line.</param>
    internal readonly record struct PlacedGlyph(
        int Index, int Line, Weight Weight, ushort GlyphId, Vector2 At, float Width, float Scale, Color? Color);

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

    /// <summary>Additional space between letters, as a fraction of the font size.</summary>
    public float LetterSpacing
    {
        get => letterSpacing;
        set => Set(ref letterSpacing, value);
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

    /// <summary>Four distances from the text to the edges of the label: left and bottom in Min, right and top in Max.</summary>
    public Rect Padding
    {
        get => padding;
        set => Set(ref padding, value);
    }

    /// <summary>Colour at the bottom of each letter, for a gradient. By default, letters have a single colour.</summary>
    public Color? BottomColor { get; set; }

    public Color Outline { get; set; } = Color.Clear;
    public float OutlineWidth { get; set; }

    internal List<PlacedGlyph> Glyphs => glyphs;

    /// <summary>Font size as shown. It is smaller than <see cref="FontSize"/> if the text had to shrink.</summary>
    internal float ShownSize { get; private set; }

    /// <summary>Width at which the text wraps or shrinks, or 0 if there is no limit.</summary>
    float AvailableWidth => width > 0 ? width : maxWidth;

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
    public Vector2 CaretPositionAt(int index) => PositionBefore(index) - Pivot * Size;

    /// <summary>Returns the position of a caret, measured from the bottom left of the label.</summary>
    Vector2 PositionBefore(int index)
    {
        // Indices in the list of glyphs, or -1 if there is no such glyph.
        var nextIndex = glyphs.FindIndex(glyph => glyph.Index >= index);
        var previousIndex = nextIndex < 0 ? glyphs.Count - 1 : nextIndex - 1;
        var hasNext = nextIndex >= 0;
        var hasPrevious = previousIndex >= 0;

        // At the start of a line, the caret is in front of the next glyph. Anywhere else, it is behind the previous one. Text fields have a
        // single line, so an empty last line isn't considered.
        var isStartOfLine = !hasPrevious || text[index - 1] == '\n';
        if (isStartOfLine && hasNext) return glyphs[nextIndex].At;
        if (hasPrevious) return glyphs[previousIndex].At + new Vector2(glyphs[previousIndex].Width, 0);

        // The label is empty.
        var bottomToBaseline = ShownSize * (Typeface.LineHeight - Typeface.TopToBaseline);
        return padding.Min + new Vector2(width * align, bottomToBaseline);
    }

    /// <summary>Computes the position of each glyph and the size of the label.</summary>
    void Arrange()
    {
        if (!Node) return;
        MarkupParser.Parse(text, hasMarkup, characters);
        ShownSize = fontSize;
        if (shrinks && AvailableWidth > 0)
        {
            var widthAtFullSize = MathF.Max(0.01f, MeasureAtShownSize());
            ShownSize *= MathF.Min(1, AvailableWidth / widthAtFullSize);
        }
        BreakLines();

        var textSize = new Vector2(
            MathF.Max(width, lines.Max(line => line.Width)),
            lines.Sum(line => line.Scale) * ShownSize * Typeface.LineHeight);
        Size = padding.Min + textSize + padding.Max;
        PlaceGlyphs(textSize);
    }

    /// <summary>Moves each glyph from its position in the line to its position in the label.</summary>
    void PlaceGlyphs(Vector2 textSize)
    {
        var spaceBesideLetter = letterSpacing * ShownSize / 2; // on each side
        var lineIndex = 0;
        var lineTop = textSize.Y;
        for (var i = 0; i < glyphs.Count; i++)
        {
            // This can skip several lines, because empty lines have no glyphs.
            while (lineIndex < glyphs[i].Line)
            {
                lineTop -= lines[lineIndex].Scale * ShownSize * Typeface.LineHeight;
                lineIndex++;
            }
            var line = lines[lineIndex];
            var lineLeft = (textSize.X - line.Width) * align;
            var x = lineLeft + glyphs[i].At.X + spaceBesideLetter;
            var baseline = lineTop - line.Scale * ShownSize * Typeface.TopToBaseline;
            glyphs[i] = glyphs[i] with { At = padding.Min + new Vector2(x, baseline) };
            if (glyphs[i].GlyphId == 0) LogMissingGlyph(glyphs[i].Index);
        }
    }

    /// <summary>
    /// Logs that the font lacks a character, for which the label shows a box. The log must not contain the text, which may be a password.
    /// </summary>
    void LogMissingGlyph(int index) =>
        Log.Error($"[Label] The font lacks the character at position {index + 1} of the text on the node \"{Node}\". Use another character.");

    /// <summary>
    /// Wraps the text into lines. Until <see cref="PlaceGlyphs"/> runs, the x of each glyph is measured from the start of its line.
    /// </summary>
    void BreakLines()
    {
        glyphs.Clear();
        lines.Clear();
        var lineWidth = 0f;
        var previousSymbol = '\n';

        // The line can break in front of the glyph with this index. Of several such glyphs, it is the last one. Null if there is none yet.
        int? lastBreak = null;

        foreach (var character in characters)
        {
            if (character.Rune.Value == '\n')
            {
                EndLine(glyphs.Count);
                previousSymbol = '\n';
                continue;
            }

            var glyph = CreateGlyph(character);
            // Emojis and other characters that don't fit into a char break like Chinese ones.
            var symbol = character.Rune.IsBmp ? (char)character.Rune.Value : '\uFFFF';
            if (CanBreakBetween(previousSymbol, symbol)) lastBreak = glyphs.Count;
            previousSymbol = symbol;

            var isTooLong = AvailableWidth > 0 && lineWidth > 0 && lineWidth + glyph.Width > AvailableWidth + 0.01f;
            // A space may reach beyond the end of the line, because nobody sees it.
            // Without a possible break, the line ends within a word.
            if (isTooLong && symbol != ' ') EndLine(lastBreak ?? glyphs.Count);
            glyphs.Add(glyph with { Line = lines.Count, At = new(lineWidth, 0) });
            lineWidth += glyph.Width;
        }
        EndLine(glyphs.Count);

        // Ends the line in front of a glyph, and moves all glyphs from there on to the next line.
        void EndLine(int end)
        {
            var endedLine = lines.Count;
            // The line is cut at this x. The glyphs behind it are already placed, but move to the start of the next line.
            var endX = end < glyphs.Count ? glyphs[end].At.X : lineWidth;
            var visibleWidth = endX - EmptyEndOf(endedLine, end);
            lines.Add(new(visibleWidth, ScaleOf(endedLine, end)));
            for (var i = end; i < glyphs.Count; i++)
                glyphs[i] = glyphs[i] with { Line = endedLine + 1, At = new(glyphs[i].At.X - endX, 0) };
            lineWidth -= endX; // The rest is the width of the glyphs that have moved to the next line.
            lastBreak = null;
        }

        // Returns the width of the empty half of a punctuation mark at the end of a line. It doesn't count for the alignment of the line.
        float EmptyEndOf(int line, int end)
        {
            var isLineEmpty = end == 0 || glyphs[end - 1].Line != line;
            if (isLineEmpty) return 0;
            var lastGlyph = glyphs[end - 1];
            return HalfEmptyPunctuation.Contains(text[lastGlyph.Index]) ? lastGlyph.Width / 2 : 0;
        }

        // Returns the scale of the largest glyph in a line that ends in front of a glyph, or 1 if the line is empty.
        float ScaleOf(int line, int end)
        {
            var scale = 0f;
            for (var i = end - 1; i >= 0 && glyphs[i].Line == line; i--) scale = MathF.Max(scale, glyphs[i].Scale);
            return scale > 0 ? scale : 1;
        }
    }

    /// <summary>Returns whether a line can end between two symbols. Between Chinese characters, it can end almost anywhere.</summary>
    static bool CanBreakBetween(char previous, char next)
    {
        const char firstChinese = '\u2E80';
        var isEndOfWord = previous is ' ' or '-' or > firstChinese;
        var canEndLine = isEndOfWord && !OpeningCharacters.Contains(previous);
        var canStartLine = !ClosingCharacters.Contains(next);
        return canEndLine && canStartLine;
    }

    PlacedGlyph CreateGlyph(MarkupParser.StyledCharacter character)
    {
        var glyphWeight = character.IsBold ? Weight.Black : weight;
        var metrics = Typeface.Of(glyphWeight)[character.Rune];
        var scale = character.Size > 0 ? character.Size / fontSize : 1;
        if (Rune.IsDigit(character.Rune)) scale *= digitScale;
        var glyphWidth = (metrics.Width * scale + letterSpacing) * ShownSize;
        return new(character.Index, Line: 0, glyphWeight, metrics.GlyphId, At: default, glyphWidth, scale, character.Color);
    }

    /// <summary>Returns the width of the longest line before wrapping, at the font size <see cref="ShownSize"/>.</summary>
    float MeasureAtShownSize()
    {
        var longestWidth = 0f;
        var lineWidth = 0f;
        foreach (var character in characters)
        {
            lineWidth = character.Rune.Value == '\n' ? 0 : lineWidth + CreateGlyph(character).Width;
            longestWidth = MathF.Max(longestWidth, lineWidth);
        }
        return longestWidth;
    }
}
