namespace Whale.Engine;

/// <summary>A single-line text field.</summary>
public sealed class TextInput : Control
{
    /// <summary>Seconds for which a key is held until it repeats for the first time.</summary>
    const float FirstRepeatDelay = 0.4f;

    /// <summary>Seconds between further repeats.</summary>
    const float RepeatInterval = 0.04f;

    /// <summary>
    /// <see cref="Submitted"/> is raised this many seconds after the enter key, because an input method (IME) may still insert a word.
    /// </summary>
    const float SubmitDelay = 0.05f;

    public const int MaxLength = 100;

    static readonly Key[] EditingKeys = [Key.Backspace, Key.Delete, Key.Left, Key.Right, Key.Home, Key.End, Key.Tab];

    string text = "";

    /// <summary>Whether the field would have the focus if no popup covered it.</summary>
    bool hasFocus;

    /// <summary>Frame in which the field got the focus.</summary>
    int focusFrame;

    /// <summary>Time at which the key that is held acts again.</summary>
    double nextRepeatTime;

    /// <summary>Whether the player has typed or changed the text. Otherwise, it was filled in, such as the name of the last child.</summary>
    bool isTyped;

    double lastPressTime = double.NegativeInfinity;

    /// <summary>The text in the field. Setting a different one raises <see cref="Changed"/>.</summary>
    public string Text
    {
        get => text;
        set
        {
            var newText = value.Truncate(MaxLength);
            if (newText == text) return;
            text = newText;
            Caret = Math.Min(Caret, text.Length);
            isTyped = IsFocused;
            Changed.Raise(text);
        }
    }

    /// <summary>Whether the text is hidden, for passwords.</summary>
    public bool IsMasked { get; set; }

    /// <summary>The text as the player sees it.</summary>
    public string DisplayedText => IsMasked ? new string('●', text.Length) : text;

    /// <summary>Index in the text at which the next character is inserted.</summary>
    public int Caret { get; private set; }

    /// <summary>Returns the <see cref="Caret"/> nearest to a screen point. The component that draws the text sets this method.</summary>
    public Func<Vector2, int>? FindCaret { get; set; }

    /// <summary>
    /// Whether the whole text is selected, so that the next character replaces it. It stays selected after the field has lost the focus.
    /// </summary>
    public bool IsAllSelected { get; private set; }

    /// <summary>
    /// Whether typed text goes to this field. Only one field has the focus at a time. A field behind a popup has no focus until the popup
    /// closes.
    /// </summary>
    public bool IsFocused => hasFocus && !World.UI.IsCovered(Node);

    /// <summary>
    /// Whether a click moves the caret. Otherwise it selects the whole text. The next player replaces a text that was filled in, and nobody
    /// can correct a password that they don't see.
    /// </summary>
    bool CanBeCorrected => isTyped && !IsMasked;

    public Signal<string> Changed { get; } = new();

    /// <summary>Raised after the player has pressed the enter key.</summary>
    public Signal<string> Submitted { get; } = new();

    // Length of the character next to the caret: 2 for a surrogate pair, 1 for any other character, and 0 at the end of the text.

    int LengthBeforeCaret
    {
        get
        {
            if (Caret == 0) return 0;
            return Caret > 1 && char.IsLowSurrogate(text[Caret - 1]) ? 2 : 1;
        }
    }

    int LengthAfterCaret
    {
        get
        {
            if (Caret == text.Length) return 0;
            return char.IsHighSurrogate(text[Caret]) ? 2 : 1;
        }
    }

    /// <summary>
    /// Returns whether a key that edits text was pressed in this frame. If so, <see cref="Engine.Input"/> holds back later keys and text
    /// until the next frame.
    /// </summary>
    internal static bool WasEditingKeyPressed(Keys keys) => Array.Exists(EditingKeys, keys.WasPressed) || IsSelectAll(keys);

    static bool IsSelectAll(Keys keys)
    {
        // After a quick key press, the control key may have been released in the same frame.
        var isControlDown = keys.IsHeld(Key.Control) || keys.WasReleased(Key.Control);
        return isControlDown && keys.WasPressed(Key.A);
    }

    /// <summary>Gives the field the focus and selects its text, so that the next character replaces it.</summary>
    public void Focus()
    {
        foreach (var other in World.FindAll<TextInput>()) other.Unfocus();
        hasFocus = true;
        focusFrame = Time.Frame;
        Caret = text.Length;
        IsAllSelected = text != "";
    }

    public void Unfocus() => hasFocus = false;

    /// <summary>Moves the caret to the click. A double click selects the whole text.</summary>
    protected internal override void OnPointerPress()
    {
        base.OnPointerPress();
        if (!IsHeld) return; // A disabled field can't be pressed.
        Focus();
        var isDoubleClick = Time.RealNow - lastPressTime < Pointer.DoubleClickSeconds;
        lastPressTime = Time.RealNow;
        if (CanBeCorrected && !isDoubleClick && FindCaret != null) MoveCaret(FindCaret(Input.PointerPosition));
    }

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Unfocus();
    }

    protected internal override void OnUpdate()
    {
        // A press on this field has already called Focus() in this frame. Any other press ends the focus.
        var gotFocusNow = focusFrame == Time.Frame;
        if (Input.FirstFinger.WasPressed && !gotFocusNow) Unfocus();
        if (!IsFocused || !IsUsable) return;
        Input.FocusedField = this; // until the next frame, when Input resets it
        // Text typed when the focus changes belongs to the previous field.
        if (!gotFocusNow) HandleKeyboard();
    }

    void HandleKeyboard()
    {
        if (Input.Typed != "") Replace(Caret, length: 0, Input.Typed.ReplaceLineEndings(" "));
        if (IsSelectAll(Input.Keys)) IsAllSelected = text != "";
        if (TakeKeystroke(Key.Backspace)) Replace(Caret - LengthBeforeCaret, LengthBeforeCaret, "");
        if (TakeKeystroke(Key.Delete)) Replace(Caret, LengthAfterCaret, "");
        if (TakeKeystroke(Key.Left)) MoveCaret(Caret - LengthBeforeCaret);
        if (TakeKeystroke(Key.Right)) MoveCaret(Caret + LengthAfterCaret);
        if (Input.Keys.WasPressed(Key.Home)) MoveCaret(0);
        if (Input.Keys.WasPressed(Key.End)) MoveCaret(text.Length);
        if (Input.Keys.WasPressed(Key.Enter)) Run(Submit());
        if (Input.Keys.WasPressed(Key.Tab)) FocusNext();
    }

    /// <summary>
    /// Returns true when a key is pressed, and on each key repeat while it is held. Each keystroke starts the wait for the next repeat.
    /// </summary>
    bool TakeKeystroke(Key key)
    {
        var isPressed = Input.Keys.WasPressed(key);
        var isRepeated = Input.Keys.IsHeld(key) && Time.RealNow >= nextRepeatTime;
        if (!isPressed && !isRepeated) return false;
        nextRepeatTime = Time.RealNow + (isPressed ? FirstRepeatDelay : RepeatInterval);
        return true;
    }

    /// <summary>Replaces a part of the text, or all of it if it is selected. Puts the caret behind the new text.</summary>
    void Replace(int start, int length, string newText)
    {
        if (IsAllSelected)
        {
            start = 0;
            length = text.Length;
            IsAllSelected = false;
        }
        var remainingLength = text.Length - length;
        var insertedText = newText.Truncate(Math.Max(0, MaxLength - remainingLength));
        // The caret moves first, because setting the text raises Changed. By then, both have to fit together.
        Caret = start + insertedText.Length;
        Text = text.Remove(start, length).Insert(start, insertedText);
    }

    /// <summary>Moves the caret in front of the character with this index, and ends the selection.</summary>
    public void MoveCaret(int index)
    {
        Caret = index;
        IsAllSelected = false;
    }

    IEnumerator<Wait> Submit()
    {
        yield return Wait.RealSeconds(SubmitDelay);
        Submitted.Raise(text);
    }

    void FocusNext()
    {
        var fields = World.FindAll<TextInput>();
        fields.RemoveAll(field => World.UI.IsCovered(field.Node));
        var nextIndex = (fields.IndexOf(this) + 1) % fields.Count;
        fields[nextIndex].Focus();
    }
}
