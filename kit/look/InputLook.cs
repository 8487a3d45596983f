namespace Whale.Kit;

/// <summary>Draws a text field, with the typed text or a hint.</summary>
sealed class InputLook : Drawable
{
    /// <summary>Distance between the text and the left and right edge of the text field, in screen points.</summary>
    public const float Inset = 40;

    const float CaretWidth = 5;

    /// <summary>X coordinate of the caret in the text field.</summary>
    float caretX;

    public required TextInput Field { get; init; }
    public required string Hint { get; init; }

    /// <summary>The label in the text field. Its parent clips text that doesn't fit.</summary>
    public required Label Label { get; init; }

    protected override void OnCreate()
    {
        Field.Pressed.Add(() => Sound.PlayInterface(Sounds.Click));
        Field.FindCaret = FindCaret;
    }

    int FindCaret(Vector2 screenPoint)
    {
        var textStart = Area.Min.X + Inset + Label.Node.Get<Box>()!.Offset.X;
        var x = Node.Get<Box>()!.ScreenToLocal(screenPoint).X - textStart;
        var text = Field.Text;
        var caretIndices = Enumerable.Range(0, text.Length + 1).Where(IsBetweenCharacters);
        return caretIndices.MinBy(index => MathF.Abs(Label.CaretPositionAt(index).X - x));

        // A character such as an emoji is a surrogate pair, and the caret can't stand inside.
        bool IsBetweenCharacters(int index) => index == text.Length || !char.IsLowSurrogate(text[index]);
    }

    protected override void OnUpdate()
    {
        var isEmpty = Field.Text == "";
        Label.Text = isEmpty ? Hint : Field.DisplayedText;
        Label.Tint = isEmpty ? Theme.Grey : Theme.Ink;

        // Scrolls a long text to the left, so that the caret stays visible.
        var visibleWidth = Area.Size.X - Inset * 2 - CaretWidth;
        // The selection is drawn up to the caret. So if all is selected, the caret is drawn at the end, wherever it was before.
        var caretIndex = Field.IsAllSelected ? Field.Text.Length : Field.Caret;
        var widthBeforeCaret = isEmpty ? 0 : Label.CaretPositionAt(caretIndex).X;
        var scrollOffset = Field.IsFocused ? MathF.Min(0, visibleWidth - widthBeforeCaret) : 0;
        Label.Node.Get<Box>()!.Offset = new(scrollOffset, 0);
        caretX = Area.Min.X + Inset + widthBeforeCaret + scrollOffset;
    }

    protected override void Draw(Painter painter)
    {
        const float radius = Theme.ControlHeight * 0.35f;
        painter.RoundedRect(Area, radius, Field.IsFocused ? Theme.White : Color.Lerp(Theme.Mist, Theme.White, 0.4f));
        painter.RoundedOutline(Area, radius, 6, Field.IsFocused ? Theme.Blue : Theme.Mist);
        if (!Field.IsFocused) return;

        var lineBottom = Area.Center.Y - Theme.TextSize * 0.6f;
        var lineTop = Area.Center.Y + Theme.TextSize * 0.6f;
        if (Field.IsAllSelected)
        {
            var selection = new Rect(new(Area.Min.X + Inset, lineBottom), new(caretX, lineTop));
            painter.Fill(selection, Theme.Blue.WithAlpha(0.25f));
        }

        var isCaretVisible = Time.RealNow % 1 < 0.6; // The caret blinks once per second.
        if (isCaretVisible) painter.Fill(new Rect(new(caretX, lineBottom), new(caretX + CaretWidth, lineTop)), Theme.Blue);
    }
}
