namespace Whale.Kit;

/// <summary>Draws a text field, with the typed text or a hint.</summary>
sealed class InputLook : Drawable
{
    public const float Inset = 40;
    const float CaretWidth = 5;

    float caret;

    public required TextInput Field { get; init; }
    public required string Hint { get; init; }

    /// <summary>The label in the text field. Its parent clips text that doesn't fit.</summary>
    public required Label Text { get; init; }

    protected override void OnCreate() => Field.Pressed.Add(() => Sound.Play(Sounds.Click));

    protected override void OnUpdate()
    {
        var isEmpty = Field.Text == "";
        Text.Text = isEmpty ? Hint : Field.DisplayedText;
        Text.Tint = isEmpty ? Theme.Grey : Theme.Ink;

        var room = Area.Size.X - Inset * 2 - CaretWidth;
        var length = isEmpty ? 0 : Text.CaretBefore(Field.Caret).X;
        var shift = Field.IsFocused ? MathF.Min(0, room - length) : 0;
        Text.Node.Get<Box>()!.Offset = new(shift, 0);
        caret = Area.Min.X + Inset + length + shift;
    }

    protected override void Draw(Painter painter)
    {
        const float radius = Theme.ControlHeight * 0.35f;
        painter.RoundedRect(Area, radius, Field.IsFocused ? Theme.White : Color.Lerp(Theme.Mist, Theme.White, 0.4f));
        painter.RoundedOutline(Area, radius, 6, Field.IsFocused ? Theme.Blue : Theme.Mist);
        if (!Field.IsFocused) return;

        var (low, high) = (Area.Center.Y - Theme.TextSize * 0.6f, Area.Center.Y + Theme.TextSize * 0.6f);
        if (Field.IsAllSelected) painter.Fill(new Rect(new(Area.Min.X + Inset, low), new(caret, high)), Theme.Blue.WithAlpha(0.25f));
        if (Time.RealNow % 1 < 0.6) painter.Fill(new Rect(new(caret, low), new(caret + CaretWidth, high)), Theme.Blue);
    }
}
