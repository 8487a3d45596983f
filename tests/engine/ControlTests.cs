namespace Whale.Tests.Engine;

/// <summary>Tests buttons, sliders, lists and text fields.</summary>
public class ControlTests
{
    static Vector2 Center => Screen.Size / 2;

    readonly List<string> calls = [];

    [Fact]
    public void A_held_button_is_released_when_hidden_or_when_the_pointer_leaves()
    {
        var (play, button) = Open<Button>();
        button.Pressed.Add(() => calls.Add("pressed"));
        button.Released.Add(() => calls.Add("released"));
        play.Down(Center).MoveTo(default);
        Assert.Equal(["pressed", "released"], calls);
        play.Up().Down(Center);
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
        var group = button.Node.Parent!.Add(new Group { IsInteractable = false });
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
        var bell = play.World.SceneRoot.AddChild("Bell").Add(new Bell { Told = calls });
        button.Clicked.Add(bell.Ring);
        button.Clicked.Add(bell.Destroy);
        button.Clicked.Add(bell.Ring);
        play.Tap(Center);
        Assert.Single(calls);
    }

    sealed class Bell : Component
    {
        public required List<string> Told { get; init; }

        public void Ring() => Told.Add("ring");
    }

    [Fact]
    public void A_shortcut_key_acts_like_a_tap_on_its_button()
    {
        var (play, button) = Open<Button>();
        var input = play.World.Input;
        button.Shortcuts = [Key.Up, Key.Left];
        button.Clicked.Add(() => calls.Add("clicked"));
        input.Press(Key.Left);
        play.Tap(default(Vector2)).MoveTo(Center).MoveTo(default);
        Assert.True(button.IsPressed);
        input.Release(Key.Left);
        play.Frames(1);
        Assert.False(button.IsPressed);
        Assert.Single(calls);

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
        play.Tap(Key.Up).Tap(Center);
        Assert.True(button.IsPressed);
        Assert.Empty(calls);
        play.World.Input.Release(Key.Space);
        play.Frames(1);
        Assert.False(button.IsPressed);
        Assert.Single(calls);

        play.Down(button).Tap(Key.Up);
        Assert.True(button.IsPressed);
        play.Up();
        Assert.False(button.IsPressed);
        Assert.Equal(2, calls.Count);
    }

    [Fact]
    public void A_button_is_released_when_its_last_finger_leaves()
    {
        var (play, button) = Open<Button>();
        var other = button.Node.Parent!.AddChild("Other").Add(new Box { Offset = new(500, 0) }).Node.Add<Button>();
        button.Pressed.Add(() => calls.Add("pressed"));
        button.Released.Add(() => calls.Add("released"));
        other.Clicked.Add(() => calls.Add("other"));
        play.Touch(1, button).Touch(2, other).Lift(2);
        Assert.Equal(["pressed", "other"], calls);
        play.Touch(3, button).Lift(1);
        Assert.True(button.IsPressed);
        play.Touch(3, other);
        Assert.Equal(["pressed", "other", "released"], calls);
        play.Lift(3);
        Assert.Equal(3, calls.Count);
    }

    [Fact]
    public void Each_short_tap_of_each_finger_counts()
    {
        var (play, button) = Open<Button>();
        var other = button.Node.Parent!.AddChild("Other").Add(new Box { Offset = new(500, 0) }).Node.Add<Button>();
        other.Clicked.Add(() => calls.Add("other"));
        play.Touch(1, button);
        for (ulong finger = 2; finger < 5; finger++)
        {
            play.World.Input.Touch(finger, play.World.Pointer.ScreenPositionOf(other.Node));
            play.World.Input.Lift(finger);
        }
        play.Frames(1);
        Assert.Equal(["other", "other", "other"], calls);
        Assert.True(button.IsPressed);
    }

    [Fact]
    public void A_second_finger_can_drag_a_slider_but_not_a_list()
    {
        var (play, slider) = Open<Slider>();
        var canvas = slider.Node.Parent!;
        var list = canvas.AddChild("List").Add(new Box { Offset = new(0, 300), Size = new(400, 200) }).Node.Add<ScrollList>();
        list.Content.Size = new(400, 3000);
        var item = list.Content.Node.AddChild("Item").Add(new Box { Anchor = new(0.5f, 1), Size = new(400, 300) }).Node.Add<Button>();
        play.Touch(1, default(Vector2)).Touch(2, Center).Touch(2, Center + new Vector2(31, 0)).Lift(2);
        Assert.Equal(0.81f, slider.Value, 0.001f);
        play.Touch(2, item).Touch(2, Center + new Vector2(0, 380)).Lift(2);
        Assert.Equal(default, list.Position);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Fingers_and_keys_are_released_when_the_window_or_the_scene_changes(bool isScene)
    {
        var (play, button) = Open<Button>();
        button.Node.Parent!.KeepForever();
        button.Clicked.Add(() => calls.Add("clicked"));
        button.Released.Add(() => calls.Add("released"));
        var input = play.World.Input;
        play.Touch(1, default(Vector2)).Touch(2, button);
        play.Hold(Key.Left, true);
        play.Frames(1);
        if (isScene) play.World.Reload();
        else play.World.Focus(false);
        play.Frames(3);
        Assert.Equal(["released"], calls);
        Assert.False(input.IsPointerDown || input.IsHeld(Key.Left) || input.FurtherFingers.Count > 0);
        foreach (var again in play.World.SceneRoot.Children) again.Destroy();
        // Only finger 3 clicks the button. For finger 2, Touch() isn't a new press, because this finger has been down all the time.
        play.Touch(2, button).Lift(2).Touch(3, button).Lift(3);
        Assert.Equal(["released", "released", "clicked"], calls);
    }

    [Fact]
    public void A_key_press_is_ignored_if_its_button_disappears_in_the_same_frame()
    {
        var (play, button) = Open<Button>();
        var other = button.Node.Parent!.AddChild("Other").Add(new Box { Offset = new(500, 0) }).Node.Add(new Button { Shortcuts = [Key.Space] });
        other.Clicked.Add(() => calls.Add("other"));
        button.Clicked.Add(other.Node.Destroy);
        play.Down(button);
        play.World.Input.Press(Key.Space);
        play.Up();
        Assert.Empty(calls);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_reports_when_it_is_grabbed_and_dropped()
    {
        var (play, slider) = Open<Slider>();
        slider.Max = 10;
        slider.Changed.Add(value => calls.Add($"{value}"));
        slider.Grabbed.Add(() => calls.Add("start"));
        slider.Dropped.Add(() => calls.Add("end"));
        slider.Value = 3;
        play.Tap(Center);
        Assert.Equal(["3", "start", "5", "end"], calls);
        calls.Clear();
        play.Down(Center).MoveTo(Center + new Vector2(31, 0)).MoveTo(Center + new Vector2(500, 0)).Up();
        Assert.Equal(["start", "8.1", "10", "end"], calls);
    }

    [Fact]
    public void A_focused_text_field_receives_the_typed_text()
    {
        var (play, field) = Open<TextInput>();
        field.Submitted.Add(text => calls.Add(text));
        Type("x");
        play.Tap(Center);
        Type("小鲸鱼");
        play.Tap(Key.Left).Tap(Key.Backspace);
        Type("abc");
        Assert.Equal("小abc鱼", field.Text);
        play.Tap(Key.Enter);
        Type("!");
        play.Wait(0.1f);
        Assert.Equal(["小abc!鱼"], calls);

        play.World.Input.Press(Key.Backspace);
        play.Wait(1);
        Assert.Equal("鱼", field.Text);
        play.World.Input.Release(Key.Backspace);

        field.IsMasked = true;
        Assert.Equal("●", field.DisplayedText);
        play.Tap(default(Vector2));
        Type("x");
        Assert.Equal("鱼", field.Text);

        play.Tap(Center);
        Type(new string('x', 200));
        Assert.Equal(100, field.Text.Length);

        foreach (var isHeld in new[] { true, false })
            foreach (var key in new[] { Key.Control, Key.A }) play.Hold(key, isHeld);
        play.Frames(1);
        Type("y");
        Assert.Equal("y", field.Text);

        void Type(string text)
        {
            play.World.Input.Type(text);
            play.Frames(1);
        }
    }

    [Fact]
    public void The_tab_key_moves_the_focus_to_the_next_text_field()
    {
        var (play, first) = Open<TextInput>();
        var second = first.Node.Parent!.AddChild("Second").Add<Box>().Node.Add<TextInput>();
        second.IsMasked = true;
        first.Focus();
        play.Frames(1);
        Assert.Same(first, play.World.Input.FocusedField);
        play.World.Input.Type("xiao");
        play.Tap(Key.Tab);
        Assert.Equal((false, true), (first.IsFocused, second.IsFocused));
        Assert.Equal(("xiao", ""), (first.Text, second.Text));
        Assert.Same(second, play.World.Input.FocusedField);
        play.Tap(Key.Tab);
        Assert.Equal((true, false), (first.IsFocused, second.IsFocused));
    }

    [Fact]
    public void A_text_field_ignores_the_keyboard_while_a_popup_covers_it()
    {
        var (play, field) = Open<TextInput>();
        var popup = field.Node.Parent!.AddChild("Popup").Add(new Box { IsModal = true }).Node;
        var inside = popup.AddChild("Inside").Add<Box>().Node.Add<TextInput>();
        popup.Hide();
        field.Focus();
        play.Frames(1);
        popup.Show();
        play.Frames(1);
        play.World.Input.Type(" ");
        play.Tap(Key.Backspace).Tap(Key.Tab);
        Assert.False(field.IsFocused || play.World.Input.FocusedField);
        inside.Focus();
        play.Frames(1).World.Input.Type("in");
        play.Tap(Key.Tab);
        Assert.Equal(("", "in", true), (field.Text, inside.Text, inside.IsFocused));
    }

    [Fact]
    public void Keys_and_letters_within_one_frame_act_in_the_order_in_which_they_were_typed()
    {
        var (play, first) = Open<TextInput>();
        var second = first.Node.Parent!.AddChild("Second").Add<Box>().Node.Add<TextInput>();
        first.Focus();
        play.Frames(1);
        foreach (var typed in new object[] { "ab", Key.Left, Key.Backspace, "c", Key.Tab, "d" })
        {
            if (typed is Key key)
            {
                play.World.Input.Press(key);
                play.World.Input.Release(key);
            }
            else play.World.Input.Type((string)typed);
        }
        play.Frames(10);
        Assert.Equal(("cb", "d"), (first.Text, second.Text));
    }

    [Fact]
    public void A_scrolled_list_glides_stops_and_returns_from_beyond_its_ends()
    {
        var (play, list) = Open<ScrollList>();
        list.Node.Get<Box>()!.Size = new(400, 400);
        list.Content.Size = new(400, 3000);
        var item = list.Content.Node.AddChild("Item").Add(new Box { Anchor = new(0.5f, 1), Size = new(400, 800) }).Node.Add<Button>();
        item.Clicked.Add(() => calls.Add("clicked"));

        play.Down(Center);
        for (var y = 0; y <= 150; y += 30) play.MoveTo(Center + new Vector2(0, y));
        play.Up();
        var thrown = list.Position.Y;
        play.Wait(3);
        Assert.InRange(list.Position.Y, thrown + 100, 2000);
        Assert.Empty(calls);

        list.Position = new(0, 5000);
        play.Wait(2);
        Assert.Equal(new Vector2(0, 2600), list.Position);
    }

    [Fact]
    public void The_mouse_wheel_scrolls_a_list_on_a_popup_but_nothing_behind_the_popup()
    {
        var (play, list) = Open<ScrollList>();
        list.Content.Size = new(100, 3000);
        list.Node.Get<Box>()!.IsModal = true;
        play.MoveTo(Center).World.Input.TurnWheel(-1);
        Assert.Equal(0, play.Frames(1).World.Input.Wheel);
        Assert.True(list.Position.Y > 0);
    }

    static (Play, T) Open<T>() where T : Component, new()
    {
        var play = Play.Scene(scene => scene.AddChild("Canvas").Add<Canvas>().Node.AddChild("It").Add<Box>().Node.Add<T>());
        return (play, play.Get<T>());
    }
}
