using SDL;
using static SDL.SDL_EventType;

namespace Whale.Tests.Engine;

/// <summary>Tests how input events from the operating system reach a game.</summary>
public unsafe class EventTests
{
    readonly Play play = Play.Scene(_ => { });

    Input Input => play.World.Input;

    [Fact]
    public void Two_taps_between_two_frames_are_handled_one_after_the_other()
    {
        Report(
            Finger(SDL_EVENT_FINGER_DOWN, 0.25f), Finger(SDL_EVENT_FINGER_UP, 0.25f),
            Finger(SDL_EVENT_FINGER_DOWN, 0.75f), Finger(SDL_EVENT_FINGER_MOTION, 0.8f));
        List<(float X, bool Began, bool Ended, bool IsDown)> frames = [];
        for (var i = 0; i < 3; i++)
        {
            play.Frames(1);
            frames.Add((MathF.Round(Input.PointerPosition.X / Screen.Size.X, 2), Input.WasPointerPressed, Input.WasPointerReleased, Input.IsPointerDown));
        }
        Assert.Equal([(0.25f, true, true, false), (0.75f, true, false, true), (0.8f, false, false, true)], frames);
    }

    [Fact]
    public void A_double_click_is_two_presses_and_the_right_button_is_a_key()
    {
        Report(Click(1, true, 1000), Click(1, false, 1001), Click(1, true, 1041), Click(1, false, 1042), Click(3, true, 1042));
        play.Frames(1);
        Assert.True(Input.WasPointerPressed && Input.WasPointerReleased && !Input.IsPointerDown);
        play.Frames(1);
        Assert.True(Input.WasPointerPressed && Input.WasPointerReleased && Input.IsHeld(Key.RightButton));
    }

    [Fact]
    public void A_short_click_that_the_window_manager_repeats_counts_once()
    {
        Report(Click(1, true, 2000), Click(1, false, 2001), Click(1, true, 2010), Click(1, false, 2011));
        Assert.Equal(1, CountPresses());
    }

    [Fact]
    public void Quick_taps_count_on_a_touchpad_that_sends_each_release_with_the_next_press()
    {
        Report(
            Click(1, true, 3000), Click(1, false, 3100), Click(1, true, 3100), Click(1, false, 3180),
            Click(1, true, 3180), Click(1, false, 3280));
        Assert.Equal(3, CountPresses());
    }

    int CountPresses()
    {
        var presses = 0;
        for (var i = 0; i < 6; i++)
            if (play.Frames(1).World.Input.WasPointerPressed) presses++;
        return presses;
    }

    [Fact]
    public void Key_repeats_and_keys_used_by_an_input_method_are_ignored()
    {
        Report(Press(SDL_Scancode.SDL_SCANCODE_KP_ENTER), Press(SDL_Scancode.SDL_SCANCODE_KP_ENTER, isRepeat: true));
        play.Frames(1);
        Assert.True(Input.WasPressed(Key.Enter));
        play.Frames(1);
        Assert.True(Input.IsHeld(Key.Enter) && !Input.WasPressed(Key.Enter));

        fixed (byte* composed = "jing\0"u8, none = "\0"u8, word = "鲸\0"u8)
            Report(
                new() { edit = new() { type = SDL_EVENT_TEXT_EDITING, text = composed } }, Press(SDL_Scancode.SDL_SCANCODE_BACKSPACE),
                new() { edit = new() { type = SDL_EVENT_TEXT_EDITING, text = none } }, Press(SDL_Scancode.SDL_SCANCODE_DELETE),
                new() { text = new() { type = SDL_EVENT_TEXT_INPUT, text = word } });
        play.Frames(1);
        Assert.Equal((false, true), (Input.WasPressed(Key.Backspace), Input.WasPressed(Key.Delete)));
        play.Frames(1);
        Assert.Equal("鲸", Input.Typed);
    }

    [Theory]
    [InlineData(SDL_Scancode.SDL_SCANCODE_A, SDL_Keymod.SDL_KMOD_NONE, "a")]
    [InlineData(SDL_Scancode.SDL_SCANCODE_A, SDL_Keymod.SDL_KMOD_CAPS, "A")]
    [InlineData(SDL_Scancode.SDL_SCANCODE_MINUS, SDL_Keymod.SDL_KMOD_LSHIFT, "_")]
    [InlineData(SDL_Scancode.SDL_SCANCODE_KP_7, SDL_Keymod.SDL_KMOD_NUM, "7")]
    [InlineData(SDL_Scancode.SDL_SCANCODE_KP_7, SDL_Keymod.SDL_KMOD_NONE, "")]
    [InlineData(SDL_Scancode.SDL_SCANCODE_KP_PLUS, SDL_Keymod.SDL_KMOD_NONE, "+")]
    [InlineData(SDL_Scancode.SDL_SCANCODE_A, SDL_Keymod.SDL_KMOD_LCTRL, "")]
    [InlineData(SDL_Scancode.SDL_SCANCODE_BACKSPACE, SDL_Keymod.SDL_KMOD_NONE, "")]
    public void A_password_is_typed_without_an_input_method(SDL_Scancode key, SDL_Keymod modifiers, string expected)
    {
        var field = play.World.SceneRoot.AddChild("Canvas").Add<Canvas>().Node.AddChild("Password").Add<Box>().Node.Add(new TextInput { IsMasked = true });
        field.Focus();
        play.Frames(1);
        var press = Press(key);
        press.key.mod = modifiers;
        Report(press);
        play.Frames(1);
        Assert.Equal(expected, field.Text);
    }

    [Fact]
    public void A_password_can_be_typed_with_an_input_method_if_its_field_allows_that()
    {
        var canvas = play.World.SceneRoot.AddChild("Canvas").Add<Canvas>().Node;
        var field = canvas.AddChild("Password").Add<Box>().Node.Add(new TextInput { IsMasked = true, AllowsInputMethod = true });
        field.Focus();
        play.Frames(1);
        fixed (byte* word = "鲸\0"u8)
            Report(Press(SDL_Scancode.SDL_SCANCODE_J), new() { text = new() { type = SDL_EVENT_TEXT_INPUT, text = word } });
        play.Frames(1);
        Assert.Equal("鲸", field.Text);
    }

    void Report(params SDL_Event[] events) => Display.Use(window =>
    {
        // Handles the events of earlier tests first, because they could release the keys that this test presses.
        window.HandleEvents(play.World);
        foreach (var next in events) SDL3.SDL_PushEvent(&next);
        return window.HandleEvents(play.World);
    });

    static SDL_Event Finger(SDL_EventType type, float x) => new() { tfinger = new() { type = type, fingerID = (SDL_FingerID)7, x = x, y = 0.5f } };

    /// <param name="time">Milliseconds since the app started.</param>
    static SDL_Event Click(byte button, bool isDown, ulong time) => new()
    {
        button = new() { type = isDown ? SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EVENT_MOUSE_BUTTON_UP, button = button, timestamp = time * 1_000_000 },
    };

    static SDL_Event Press(SDL_Scancode key, bool isRepeat = false) => new() { key = new() { type = SDL_EVENT_KEY_DOWN, scancode = key, repeat = isRepeat } };
}
