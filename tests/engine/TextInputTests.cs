using static Whale.Tests.Engine.SingleControl;

namespace Whale.Tests.Engine;

/// <summary>Tests a text field in the centre of the screen, and another one that some tests add.</summary>
public class TextInputTests
{
    const int MaxLength = Whale.Engine.TextInput.MaxLength;

    readonly Play play;
    readonly TextInput field;

    public TextInputTests() => (play, field) = Open<TextInput>();

    Input Input => play.World.Input;

    // ---- Typing ----

    [Fact]
    public void Only_a_focused_text_field_receives_the_typed_text()
    {
        Type("x");
        Assert.Equal("", field.Text);

        play.Tap(Center); // gives the field the focus
        Type("abc");
        Assert.Equal("abc", field.Text);

        play.Tap(BottomLeft); // ends the focus
        Type("x");
        Assert.Equal("abc", field.Text);
    }

    [Fact]
    public void Text_is_inserted_and_deleted_at_the_caret()
    {
        play.Tap(Center);
        Type("小鲸鱼");
        play.Tap(Key.Left);
        play.Tap(Key.Backspace);
        Type("abc");
        Assert.Equal("小abc鱼", field.Text);
    }

    [Fact]
    public void A_submitted_text_includes_what_is_typed_just_after_the_enter_key()
    {
        var submittedTexts = new List<string>();
        field.Submitted.Add(submittedTexts.Add);
        play.Tap(Center);
        Type("小鲸鱼");
        play.Tap(Key.Enter);
        // An input method may insert a word only after the enter key.
        Type("!");
        play.Wait(0.1f);
        Assert.Equal(["小鲸鱼!"], submittedTexts);
    }

    [Fact]
    public void A_held_backspace_key_deletes_all_characters_in_front_of_the_caret()
    {
        play.Tap(Center);
        Type("小abc!鱼");
        play.Tap(Key.Left);
        Input.Press(Key.Backspace);
        play.Wait(1);
        Assert.Equal("鱼", field.Text);
    }

    [Fact]
    public void Typed_text_replaces_a_selected_text()
    {
        play.Tap(Center);
        Type("abc");
        // Control + A selects the whole text.
        Input.Press(Key.Control);
        Input.Press(Key.A);
        Input.Release(Key.Control);
        Input.Release(Key.A);
        play.Frames(1);
        Type("y");
        Assert.Equal("y", field.Text);
    }

    [Theory]
    [InlineData("click")]
    [InlineData("tab key")]
    public void Typed_text_replaces_the_text_of_a_field_that_gets_the_focus(string wayToField)
    {
        field.Text = "anna";
        if (wayToField == "click") play.Tap(Center);
        else
        {
            AddField(field.Node.Parent!).Focus();
            play.Frames(1);
            play.Tap(Key.Tab);
        }
        Type("b");
        Type("en");
        Assert.Equal("ben", field.Text);
    }

    [Fact]
    public void A_text_field_shows_dots_for_a_password()
    {
        play.Tap(Center);
        Type("鱼");
        field.IsMasked = true;
        Assert.Equal("●", field.DisplayedText);
    }

    [Fact]
    public void A_text_field_limits_the_length()
    {
        play.Tap(Center);
        Type("鱼");
        Type(new string('x', MaxLength * 2));
        Assert.Equal(MaxLength, field.Text.Length);
    }

    [Fact]
    public void An_emoji_for_which_only_half_the_space_is_left_is_not_inserted()
    {
        play.Tap(Center);
        var otherText = new string('x', MaxLength - 1);
        Type(otherText + "🐳");
        Assert.Equal(otherText, field.Text);
    }

    // ---- Several text fields ----

    [Fact]
    public void The_tab_key_moves_the_focus_to_the_next_text_field()
    {
        var nextField = AddField(field.Node.Parent!);
        field.Focus();
        play.Frames(1);
        Assert.Same(field, Input.FocusedField);

        play.Tap(Key.Tab);
        Assert.False(field.IsFocused);
        Assert.True(nextField.IsFocused);
        Assert.Same(nextField, Input.FocusedField);

        play.Tap(Key.Tab);
        Assert.True(field.IsFocused);
        Assert.False(nextField.IsFocused);
    }

    [Fact]
    public void Text_typed_in_the_same_frame_as_the_tab_key_stays_in_its_field()
    {
        var passwordField = AddField(field.Node.Parent!);
        passwordField.IsMasked = true;
        field.Focus();
        play.Frames(1);
        Input.Type("xiao");
        play.Tap(Key.Tab);
        Assert.Equal("xiao", field.Text);
        Assert.Equal("", passwordField.Text);
    }

    [Fact]
    public void Keys_and_letters_within_one_frame_act_in_the_order_in_which_they_were_typed()
    {
        var nextField = AddField(field.Node.Parent!);
        field.Focus();
        play.Frames(1);

        Input.Type("ab");
        Strike(Key.Left);
        Strike(Key.Backspace); // deletes the "a"
        Input.Type("c");
        Strike(Key.Tab);
        Input.Type("d");
        play.Frames(10); // Some of the keys and letters wait for later frames.
        Assert.Equal("cb", field.Text);
        Assert.Equal("d", nextField.Text);

        void Strike(Key key)
        {
            Input.Press(key);
            Input.Release(key);
        }
    }

    // ---- Popups ----

    [Fact]
    public void A_text_field_loses_the_focus_and_ignores_the_keyboard_when_a_popup_opens()
    {
        field.Focus();
        play.Frames(1);
        AddField(AddPopup());
        play.Frames(1);
        Input.Type(" ");
        play.Tap(Key.Backspace);
        play.Tap(Key.Tab);
        Assert.False(field.IsFocused);
        Assert.Null(Input.FocusedField);
        Assert.Equal("", field.Text);
    }

    [Fact]
    public void A_text_field_on_a_popup_keeps_the_focus_because_the_tab_key_skips_covered_fields()
    {
        var popupField = AddField(AddPopup());
        popupField.Focus();
        play.Frames(1);
        Input.Type("in");
        play.Tap(Key.Tab);
        Assert.True(popupField.IsFocused);
        Assert.Equal("in", popupField.Text);
        Assert.Equal("", field.Text);
    }

    // ---- Preparing a test ----

    /// <summary>Covers the text field.</summary>
    Node AddPopup() => field.Node.Parent!.AddChild("Popup").Add(new Box { IsModal = true }).Node;

    static TextInput AddField(Node parent) => parent.AddChild("Field").Add<Box>().Node.Add<TextInput>();

    void Type(string text)
    {
        Input.Type(text);
        play.Frames(1);
    }
}
