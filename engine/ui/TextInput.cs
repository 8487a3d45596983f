namespace Whale.Engine;

/// <summary>A single-line text field.</summary>
public sealed class TextInput : Control
{
    const float FirstRepeat = 0.4f;
    const float NextRepeat = 0.04f;

    /// <summary>
    /// <see cref="Submitted"/> is raised this many seconds after the enter key, because an input method (IME) may still insert a word.
    /// </summary>
    const float WordDelay = 0.05f;

    static readonly Key[] editingKeys = [Key.Backspace, Key.Delete, Key.Left, Key.Right, Key.Home, Key.End, Key.Tab];

    string text = "";
    bool hasFocus;
    int focusFrame;
    double repeatTime;

    public int MaxLength { get; set; } = 100;

    /// <summary>The text in the field. Setting a different one raises <see cref="Changed"/>.</summary>
    public string Text
    {
        get => text;
        set
        {
            value = value.Length > MaxLength ? value[..MaxLength] : value;
            if (value == text) return;
            text = value;
            Caret = Math.Min(Caret, text.Length);
            Changed.Raise(text);
        }
    }

    /// <summary>Whether the text is hidden, for passwords.</summary>
    public bool IsMasked { get; set; }

    /// <summary>
    /// Whether a hidden text can be typed with a Chinese input method (IME), which shows it while the player types. Has an effect when the
    /// field gets the focus.
    /// </summary>
    public bool AllowsInputMethod { get; set; }

    /// <summary>The text as the player sees it.</summary>
    public string DisplayedText => IsMasked ? new string('●', text.Length) : text;

    /// <summary>Index in the text at which the next character is inserted.</summary>
    public int Caret { get; private set; }

    /// <summary>Whether the whole text is selected, so that the next character replaces it.</summary>
    public bool IsAllSelected { get; private set; }

    /// <summary>
    /// Whether typed text goes to this field. Only one field has the focus at a time. A field behind a popup has no focus until the popup
    /// closes.
    /// </summary>
    public bool IsFocused => hasFocus && !World.Pointer.IsCovered(Node);

    public Signal<string> Changed { get; } = new();

    /// <summary>Raised after the player has pressed the enter key.</summary>
    public Signal<string> Submitted { get; } = new();

    public void Focus()
    {
        foreach (var other in World.FindAll<TextInput>()) other.Unfocus();
        (hasFocus, Caret, focusFrame) = (true, text.Length, Time.Frame);
    }

    public void Unfocus() => hasFocus = IsAllSelected = false;

    protected internal override void OnPointerPress()
    {
        base.OnPointerPress();
        if (IsPressed) Focus();
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Unfocus();
    }

    protected internal override void OnUpdate()
    {
        if (Input.First.WasPressed && focusFrame != Time.Frame) Unfocus();
        if (!IsFocused || !IsUsable) return;
        Input.FocusedField = this;
        if (focusFrame == Time.Frame) return; // Text typed when the focus changes belongs to the previous field.
        if (Input.Typed != "") Replace(Caret, 0, Input.Typed.ReplaceLineEndings(" "));
        if (IsSelectAll(Input.Keys)) IsAllSelected = text != "";
        if (IsStruck(Key.Backspace)) Replace(Caret - LetterBefore(Caret), LetterBefore(Caret), "");
        if (IsStruck(Key.Delete)) Replace(Caret, LetterAfter(Caret), "");
        if (IsStruck(Key.Left)) MoveCaret(Caret - LetterBefore(Caret));
        if (IsStruck(Key.Right)) MoveCaret(Caret + LetterAfter(Caret));
        if (Input.Keys.WasPressed(Key.Home)) MoveCaret(0);
        if (Input.Keys.WasPressed(Key.End)) MoveCaret(text.Length);
        if (Input.Keys.WasPressed(Key.Enter)) Run(Submit());
        if (Input.Keys.WasPressed(Key.Tab)) FocusNext();
    }

    /// <summary>
    /// Returns whether a key that edits text was pressed in this frame. Further keys and typed text then wait for the next frame, so that a
    /// field handles all of them in the right order.
    /// </summary>
    internal static bool HasEdited(Keys keys) => Array.Exists(editingKeys, keys.WasPressed) || IsSelectAll(keys);

    static bool IsSelectAll(Keys keys) => (keys.IsHeld(Key.Control) || keys.WasReleased(Key.Control)) && keys.WasPressed(Key.A);

    IEnumerator<Wait> Submit()
    {
        yield return Wait.RealSeconds(WordDelay);
        Submitted.Raise(text);
    }

    void FocusNext()
    {
        var all = World.FindAll<TextInput>().FindAll(field => !World.Pointer.IsCovered(field.Node));
        all[(all.IndexOf(this) + 1) % all.Count].Focus();
    }

    void Replace(int start, int length, string by)
    {
        if (IsAllSelected) (start, length, IsAllSelected) = (0, text.Length, false);
        var room = Math.Max(0, MaxLength - (text.Length - length));
        by = by.Length > room ? by[..room] : by;
        Caret = start + by.Length;
        Text = text.Remove(start, length).Insert(start, by);
    }

    void MoveCaret(int to) => (Caret, IsAllSelected) = (to, false);

    /// <summary>
    /// Returns the length of the character before the index: 2 for a surrogate pair, 1 for any other character, and 0 at the start of the
    /// text.
    /// </summary>
    int LetterBefore(int index) => index == 0 ? 0 : index > 1 && char.IsLowSurrogate(text[index - 1]) ? 2 : 1;

    int LetterAfter(int index) => index == text.Length ? 0 : char.IsHighSurrogate(text[index]) ? 2 : 1;

    /// <summary>Returns true when a key is pressed, and on each key repeat while it is held.</summary>
    bool IsStruck(Key key)
    {
        var isPressed = Input.Keys.WasPressed(key);
        if (!isPressed && !(Input.Keys.IsHeld(key) && Time.RealNow >= repeatTime)) return false;
        repeatTime = Time.RealNow + (isPressed ? FirstRepeat : NextRepeat);
        return true;
    }
}
