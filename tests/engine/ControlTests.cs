namespace Whale.Tests.Engine;

/// <summary>Tests buttons, sliders, lists and text fields.</summary>
public class ControlTests
{
    static readonly Vector2 BottomLeft = default;

    readonly List<string> calls = [];

    static Vector2 Center => Screen.Size / 2;

    // ---- Buttons ----

    [Fact]
    public void A_held_button_is_released_when_hidden_or_when_the_pointer_leaves()
    {
        var (play, button) = Open<Button>();
        Record(button);
        play.Down(Center);
        play.MoveTo(BottomLeft);
        Assert.Equal(["pressed", "released"], calls);

        play.Up();
        play.Down(Center);
        button.Node.Hide();
        Assert.Equal(["pressed", "released", "pressed", "released"], calls);
    }

    [Fact]
    public void A_disabled_button_or_group_ignores_clicks()
    {
        var (play, button) = Open<Button>();
        button.Clicked.Add(() => calls.Add("clicked"));
        button.IsInteractable = false;
        play.Tap(Center);

        button.IsInteractable = true;
        var group = button.Node.Parent!.Add(new FadeGroup { IsInteractable = false });
        play.Tap(Center);
        Assert.Empty(calls);

        group.IsInteractable = true;
        play.Tap(Center);
        Assert.Single(calls);
    }

    [Fact]
    public void A_destroyed_listener_isnt_called()
    {
        var (play, button) = Open<Button>();
        var bell = play.World.SceneRoot.AddChild("Bell").Add(new Bell { Calls = calls });
        button.Clicked.Add(bell.Ring);
        button.Clicked.Add(bell.Destroy);
        button.Clicked.Add(bell.Ring);
        play.Tap(Center);
        Assert.Single(calls);
    }

    sealed class Bell : Component
    {
        public required List<string> Calls { get; init; }

        public void Ring() => Calls.Add("ring");
    }

    [Fact]
    public void A_shortcut_key_acts_like_a_tap_on_its_button()
    {
        var (play, button) = Open<Button>();
        button.Shortcuts = [Key.Up, Key.Left];
        button.Clicked.Add(() => calls.Add("clicked"));

        // The pointer doesn't disturb a button that is held with a key.
        play.World.Input.Press(Key.Left);
        play.Tap(BottomLeft);
        play.MoveTo(Center);
        play.MoveTo(BottomLeft);
        Assert.True(button.IsPressed);
        play.World.Input.Release(Key.Left);
        play.Frames(1);
        Assert.False(button.IsPressed);
        Assert.Single(calls);

        // A tap wouldn't reach a covered button either.
        var cover = button.Node.Parent!.AddChild("Cover").Add(new Box { Size = Screen.Size, BlocksPointer = true });
        play.Tap(Key.Left);
        Assert.Single(calls);
        cover.Node.Destroy();
        play.Tap(Key.Left);
        Assert.Equal(2, calls.Count);
    }

    [Fact]
    public void A_button_stays_pressed_until_all_its_keys_and_the_finger_are_released()
    {
        var (play, button) = Open<Button>();
        button.Shortcuts = [Key.Space, Key.Up];
        button.Released.Add(() => calls.Add("released"));
        play.World.Input.Press(Key.Space);
        play.Tap(Key.Up);
        play.Tap(Center);
        Assert.True(button.IsPressed);
        Assert.Empty(calls);

        play.World.Input.Release(Key.Space);
        play.Frames(1);
        Assert.False(button.IsPressed);
        Assert.Single(calls);

        play.Down(button);
        play.Tap(Key.Up);
        Assert.True(button.IsPressed);
        play.Up();
        Assert.False(button.IsPressed);
        Assert.Equal(2, calls.Count);
    }

    [Fact]
    public void A_button_is_released_when_its_last_finger_leaves()
    {
        var (play, button) = Open<Button>();
        Record(button);
        var otherButton = AddButtonBeside(button);
        play.Touch(1, button);
        play.Touch(2, otherButton);
        play.Lift(2);
        Assert.Equal(["pressed", "other clicked"], calls);

        play.Touch(3, button);
        play.Lift(1);
        Assert.True(button.IsPressed);

        play.Touch(3, otherButton); // The finger is already down, so this moves it.
        Assert.Equal(["pressed", "other clicked", "released"], calls);

        // Finger 3 didn't press the other button, so lifting it there isn't a click.
        play.Lift(3);
        Assert.Equal(3, calls.Count);
    }

    [Fact]
    public void Each_short_tap_of_each_finger_counts()
    {
        var (play, button) = Open<Button>();
        var otherButton = AddButtonBeside(button);
        var otherPosition = play.World.Pointer.ScreenPositionOf(otherButton.Node);
        play.Touch(1, button);
        for (ulong finger = 2; finger < 5; finger++)
        {
            play.World.Input.Touch(finger, otherPosition);
            play.World.Input.Lift(finger);
        }
        play.Frames(1);
        Assert.Equal(["other clicked", "other clicked", "other clicked"], calls);
        Assert.True(button.IsPressed);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Fingers_and_keys_are_released_when_the_window_or_the_scene_changes(bool changesScene)
    {
        var (play, button) = Open<Button>();
        var input = play.World.Input;
        button.Node.Parent!.KeepForever(); // Reloading the scene must not destroy the button.
        button.Clicked.Add(() => calls.Add("clicked"));
        button.Released.Add(() => calls.Add("released"));
        play.Touch(1, BottomLeft);
        play.Touch(2, button);
        play.Hold(Key.Left, isHeld: true);
        play.Frames(1);

        if (changesScene) play.World.Reload();
        else play.World.ReportFocus(false);
        play.Frames(3);
        Assert.Equal(["released"], calls);
        Assert.False(input.IsPointerDown);
        Assert.False(input.IsHeld(Key.Left));
        Assert.Empty(input.FurtherFingers);

        // The button was kept outside the scene. The reloaded scene has brought a second one, which would cover it.
        foreach (var node in play.World.SceneRoot.Children) node.Destroy();
        // Finger 2 doesn't click the button, because it has been down all the time.
        play.Touch(2, button);
        play.Lift(2);
        Assert.Equal(["released"], calls);
        play.Touch(3, button);
        play.Lift(3);
        Assert.Equal(["released", "released", "clicked"], calls);
    }

    [Fact]
    public void A_key_press_is_ignored_if_its_button_disappears_in_the_same_frame()
    {
        var (play, button) = Open<Button>();
        var otherButton = AddButtonBeside(button);
        otherButton.Shortcuts = [Key.Space];
        button.Clicked.Add(otherButton.Node.Destroy);
        play.Down(button);
        // Play.Up() runs the next frame, which handles the key together with the click.
        play.World.Input.Press(Key.Space);
        play.Up();
        Assert.Empty(calls);
    }

    // ---- Sliders and lists ----

    [Fact]
    public void A_slider_follows_the_pointer_and_reports_when_it_is_grabbed_and_dropped()
    {
        var (play, slider) = Open<Slider>();
        slider.Max = 10;
        slider.Changed.Add(value => calls.Add($"{value}"));
        slider.Grabbed.Add(() => calls.Add("grabbed"));
        slider.Dropped.Add(() => calls.Add("dropped"));
        slider.Value = 3;
        play.Tap(Center);
        Assert.Equal(["3", "grabbed", "5", "dropped"], calls);

        // The slider is 100 points wide, so 31 points from its centre are 3.1 more than 5.
        calls.Clear();
        play.Down(Center);
        play.MoveTo(Center + new Vector2(31, 0));
        play.MoveTo(Center + new Vector2(500, 0));
        play.Up();
        Assert.Equal(["grabbed", "8.1", "10", "dropped"], calls);
    }

    [Fact]
    public void A_second_finger_can_drag_a_slider_but_not_a_list()
    {
        var (play, slider) = Open<Slider>();
        var canvas = slider.Node.Parent!;
        const float listY = 300;
        const float listHeight = 200;
        var list = canvas.AddChild("List").Add(new Box { Offset = new(0, listY), Size = new(400, listHeight) }).Node.Add<ScrollList>();
        list.Content.Size = new(400, 3000);
        var item = AddItem(list, height: 300);
        play.Touch(1, BottomLeft);

        play.Touch(2, Center);
        play.Touch(2, Center + new Vector2(31, 0));
        play.Lift(2);
        Assert.Equal(0.81f, slider.Value, 0.001f);

        // AddItem centres the item on the upper edge of the list.
        var itemCenter = Center + new Vector2(0, listY + listHeight / 2);
        const float distanceOfDrag = 20;
        play.Touch(2, item);
        // Even at its start, a list would follow the finger half of the way.
        play.Touch(2, itemCenter - new Vector2(0, distanceOfDrag));
        play.Lift(2);
        Assert.Equal(default, list.Position);
    }

    [Fact]
    public void A_scrolled_list_glides_stops_and_returns_from_beyond_its_ends()
    {
        const float contentHeight = 3000;
        const float listHeight = 400;
        var (play, list) = Open<ScrollList>();
        list.Node.Get<Box>()!.Size = new(400, listHeight);
        list.Content.Size = new(400, contentHeight);
        var item = AddItem(list, height: 800);
        item.Clicked.Add(() => calls.Add("clicked"));

        play.Down(Center);
        for (var y = 0; y <= 150; y += 30) play.MoveTo(Center + new Vector2(0, y));
        play.Up();
        var positionAtRelease = list.Position.Y;
        play.Wait(3);
        // The list has glided on, but not to its end.
        Assert.InRange(list.Position.Y, positionAtRelease + 100, 2000);
        Assert.Empty(calls);

        list.Position = new(0, 5000);
        play.Wait(2);
        Assert.Equal(new Vector2(0, contentHeight - listHeight), list.Position);
    }

    [Fact]
    public void The_mouse_wheel_scrolls_a_list_on_a_popup_but_nothing_behind_the_popup()
    {
        var (play, list) = Open<ScrollList>();
        list.Content.Size = new(100, 3000);
        list.Node.Get<Box>()!.IsModal = true;
        play.MoveTo(Center);
        play.World.Input.TurnWheel(-1);
        play.Frames(1);
        var wheelForGame = play.World.Input.Wheel;
        Assert.Equal(0, wheelForGame);
        Assert.True(list.Position.Y > 0);
    }

    // ---- Text fields ----

    [Fact]
    public void A_focused_text_field_receives_the_typed_text()
    {
        var (play, field) = Open<TextInput>();
        Type(play, "x"); // The field hasn't got the focus yet.
        play.Tap(Center);
        Type(play, "小鲸鱼");
        play.Tap(Key.Left);
        play.Tap(Key.Backspace);
        Type(play, "abc");
        Assert.Equal("小abc鱼", field.Text);

        play.Tap(BottomLeft);
        Type(play, "x"); // The tap has ended the focus.
        Assert.Equal("小abc鱼", field.Text);
    }

    [Fact]
    public void A_submitted_text_includes_what_is_typed_just_after_the_enter_key()
    {
        var (play, field) = Open<TextInput>();
        field.Submitted.Add(text => calls.Add(text));
        play.Tap(Center);
        Type(play, "小鲸鱼");
        play.Tap(Key.Enter);
        // An input method may insert a word only after the enter key.
        Type(play, "!");
        play.Wait(0.1f);
        Assert.Equal(["小鲸鱼!"], calls);
    }

    [Fact]
    public void A_held_backspace_key_deletes_all_characters_in_front_of_the_caret()
    {
        var (play, field) = Open<TextInput>();
        play.Tap(Center);
        Type(play, "小abc!鱼");
        play.Tap(Key.Left);
        play.World.Input.Press(Key.Backspace);
        play.Wait(1);
        Assert.Equal("鱼", field.Text);
    }

    [Fact]
    public void Typed_text_replaces_a_selected_text()
    {
        var (play, field) = Open<TextInput>();
        play.Tap(Center);
        Type(play, "abc");
        var input = play.World.Input;
        input.Press(Key.Control);
        input.Press(Key.A);
        input.Release(Key.Control);
        input.Release(Key.A);
        play.Frames(1);
        Type(play, "y");
        Assert.Equal("y", field.Text);
    }

    [Fact]
    public void A_text_field_shows_dots_for_a_password_and_limits_the_length()
    {
        var (play, field) = Open<TextInput>();
        play.Tap(Center);
        Type(play, "鱼");
        field.IsMasked = true;
        Assert.Equal("●", field.DisplayedText);

        Type(play, new string('x', field.MaxLength * 2));
        Assert.Equal(field.MaxLength, field.Text.Length);
    }

    [Fact]
    public void The_tab_key_moves_the_focus_to_the_next_text_field()
    {
        var (play, first) = Open<TextInput>();
        var second = AddField(first.Node.Parent!);
        second.IsMasked = true;
        first.Focus();
        play.Frames(1);
        Assert.Same(first, play.World.Input.FocusedField);

        play.World.Input.Type("xiao");
        play.Tap(Key.Tab);
        Assert.False(first.IsFocused);
        Assert.True(second.IsFocused);
        Assert.Equal("xiao", first.Text);
        Assert.Equal("", second.Text);
        Assert.Same(second, play.World.Input.FocusedField);

        play.Tap(Key.Tab);
        Assert.True(first.IsFocused);
        Assert.False(second.IsFocused);
    }

    [Fact]
    public void A_text_field_ignores_the_keyboard_while_a_popup_covers_it()
    {
        var (play, coveredField) = Open<TextInput>();
        var popup = coveredField.Node.Parent!.AddChild("Popup").Add(new Box { IsModal = true }).Node;
        var popupField = AddField(popup);
        popup.Hide();
        coveredField.Focus();
        play.Frames(1);

        popup.Show();
        play.Frames(1);
        play.World.Input.Type(" ");
        play.Tap(Key.Backspace);
        play.Tap(Key.Tab);
        Assert.False(coveredField.IsFocused);
        Assert.Null(play.World.Input.FocusedField);

        popupField.Focus();
        play.Frames(1);
        play.World.Input.Type("in");
        play.Tap(Key.Tab);
        Assert.Equal("", coveredField.Text);
        Assert.Equal("in", popupField.Text);
        // The tab key skips the covered field.
        Assert.True(popupField.IsFocused);
    }

    [Fact]
    public void Keys_and_letters_within_one_frame_act_in_the_order_in_which_they_were_typed()
    {
        var (play, first) = Open<TextInput>();
        var input = play.World.Input;
        var second = AddField(first.Node.Parent!);
        first.Focus();
        play.Frames(1);

        input.Type("ab");
        Strike(Key.Left);
        Strike(Key.Backspace);
        input.Type("c");
        Strike(Key.Tab);
        input.Type("d");
        play.Frames(10); // Some of the keys and letters wait for later frames.
        Assert.Equal("cb", first.Text);
        Assert.Equal("d", second.Text);

        void Strike(Key key)
        {
            input.Press(key);
            input.Release(key);
        }
    }

    // ---- Preparing a test ----

    /// <summary>Opens a scene with one control in the centre of the screen.</summary>
    static (Play, T) Open<T>() where T : Component, new()
    {
        var play = Play.Scene(scene =>
        {
            var canvas = scene.AddChild("Canvas").Add<Canvas>();
            canvas.Node.AddChild("Control").Add<Box>().Node.Add<T>();
        });
        return (play, play.Get<T>());
    }

    /// <summary>Records when the button is pressed and released.</summary>
    void Record(Button button)
    {
        button.Pressed.Add(() => calls.Add("pressed"));
        button.Released.Add(() => calls.Add("released"));
    }

    /// <summary>Adds another button to the right, and records its clicks.</summary>
    Button AddButtonBeside(Button button)
    {
        var otherButton = button.Node.Parent!.AddChild("Other").Add(new Box { Offset = new(500, 0) }).Node.Add<Button>();
        otherButton.Clicked.Add(() => calls.Add("other clicked"));
        return otherButton;
    }

    /// <summary>Adds a button to a list. Its centre lies on the list's upper edge, so only its lower half is visible.</summary>
    static Button AddItem(ScrollList list, float height) =>
        list.Content.Node.AddChild("Item").Add(new Box { Anchor = new(0.5f, 1), Size = new(400, height) }).Node.Add<Button>();

    static TextInput AddField(Node parent) => parent.AddChild("Field").Add<Box>().Node.Add<TextInput>();

    static void Type(Play play, string text)
    {
        play.World.Input.Type(text);
        play.Frames(1);
    }
}
