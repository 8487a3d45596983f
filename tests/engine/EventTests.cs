using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_Keymod;
using static SDL.SDL_Scancode;

namespace Whale.Tests.Engine;

/// <summary>Tests how input events from the operating system reach a game.</summary>
public unsafe class EventTests
{
    const byte LeftButton = 1;
    const byte RightButton = 3;

    readonly Play play = Play.Scene(_ => { });

    Input Input => play.World.Input;

    [Fact]
    public void Two_taps_between_two_frames_are_handled_one_after_the_other()
    {
        SendToWindow(
            Finger(SDL_EVENT_FINGER_DOWN, 0.25f),
            Finger(SDL_EVENT_FINGER_UP, 0.25f),
            Finger(SDL_EVENT_FINGER_DOWN, 0.75f),
            Finger(SDL_EVENT_FINGER_MOTION, 0.8f));
        AssertNextFrame(x: 0.25f, wasPressed: true, wasReleased: true, isDown: false);
        AssertNextFrame(x: 0.75f, wasPressed: true, wasReleased: false, isDown: true);
        // In the frame of a press, the finger stays where it was pressed. Its motion follows in the next one.
        AssertNextFrame(x: 0.8f, wasPressed: false, wasReleased: false, isDown: true);
    }

    /// <param name="x">Position of the pointer, as a fraction of the screen's width.</param>
    void AssertNextFrame(float x, bool wasPressed, bool wasReleased, bool isDown)
    {
        play.Frames(1);
        Assert.Equal(x, Input.PointerPosition.X / Screen.Size.X, 0.005f);
        Assert.Equal(wasPressed, Input.WasPointerPressed);
        Assert.Equal(wasReleased, Input.WasPointerReleased);
        Assert.Equal(isDown, Input.IsPointerHeld);
    }

    [Fact]
    public void A_double_click_is_two_presses()
    {
        // The second press follows 41 ms after the first. Within 30 ms, it would count as a repetition by the window manager.
        SendToWindow(
            Press(LeftButton, 1000), Release(LeftButton, 1001),
            Press(LeftButton, 1041), Release(LeftButton, 1042));
        Assert.Equal(2, CountPresses());
    }

    [Fact]
    public void The_mouse_pointer_is_hidden_while_a_child_only_watches()
    {
        play.World.SceneRoot.Add<Film>();
        play.Wait(4);
        Assert.False(IsPointerVisible());

        Input.MoveMouse(Screen.Size / 2);
        play.Frames(1);
        Assert.True(IsPointerVisible());

        play.Get<Film>().IsMoving = false;
        play.Wait(4);
        Assert.True(IsPointerVisible());
    }

    bool IsPointerVisible() => Display.Use(window => window.HandleEvents(play.World) && SDL3.SDL_CursorVisible());

    sealed class Film : Component, IWatched
    {
        public bool IsMoving { get; set; } = true;
    }

    [Fact]
    public void The_right_mouse_button_is_a_key()
    {
        SendToWindow(Press(RightButton, 1000));
        play.Frames(1);
        Assert.True(Input.IsHeld(Key.RightMouseButton));
        Assert.False(Input.IsPointerHeld);
    }

    [Fact]
    public void A_short_click_that_the_window_manager_repeats_counts_once()
    {
        SendToWindow(
            Press(LeftButton, 2000), Release(LeftButton, 2001),
            Press(LeftButton, 2010), Release(LeftButton, 2011));
        Assert.Equal(1, CountPresses());
    }

    [Fact]
    public void Quick_taps_count_on_a_touchpad_that_sends_each_release_with_the_next_press()
    {
        SendToWindow(
            Press(LeftButton, 3000), Release(LeftButton, 3100),
            Press(LeftButton, 3100), Release(LeftButton, 3180),
            Press(LeftButton, 3180), Release(LeftButton, 3280));
        Assert.Equal(3, CountPresses());
    }

    /// <summary>Plays a few frames, and returns the number of presses that the game sees.</summary>
    int CountPresses()
    {
        var presses = 0;
        for (var frame = 0; frame < 6; frame++)
        {
            play.Frames(1);
            if (Input.WasPointerPressed) presses++;
        }
        return presses;
    }

    [Fact]
    public void Key_repeats_are_ignored()
    {
        SendToWindow(Press(SDL_SCANCODE_KP_ENTER), Press(SDL_SCANCODE_KP_ENTER, isRepeat: true));
        play.Frames(1);
        Assert.True(Input.WasPressed(Key.Enter));

        play.Frames(1);
        Assert.True(Input.IsHeld(Key.Enter));
        Assert.False(Input.WasPressed(Key.Enter));
    }

    [Fact]
    public void Keys_used_by_an_input_method_are_ignored()
    {
        fixed (byte* composedText = "jing\0"u8, noText = "\0"u8, finishedWord = "鲸\0"u8)
        {
            SendToWindow(
                Compose(composedText),
                Press(SDL_SCANCODE_BACKSPACE), // deletes a letter of the word that is being composed
                Compose(noText), // ends the composition
                Press(SDL_SCANCODE_DELETE),
                Type(finishedWord));
        }
        play.Frames(1);
        Assert.False(Input.WasPressed(Key.Backspace));
        Assert.True(Input.WasPressed(Key.Delete));

        // The word was typed after the Delete key, so it follows in the next frame.
        play.Frames(1);
        Assert.Equal("鲸", Input.Typed);
    }

    [Theory]
    [InlineData(SDL_SCANCODE_A, SDL_KMOD_NONE, "a")]
    [InlineData(SDL_SCANCODE_A, SDL_KMOD_CAPS, "A")]
    [InlineData(SDL_SCANCODE_MINUS, SDL_KMOD_LSHIFT, "_")]
    [InlineData(SDL_SCANCODE_KP_7, SDL_KMOD_NUM, "7")]
    [InlineData(SDL_SCANCODE_KP_7, SDL_KMOD_NONE, "")] // Without Num Lock, this key isn't a digit.
    [InlineData(SDL_SCANCODE_KP_PLUS, SDL_KMOD_NONE, "+")]
    [InlineData(SDL_SCANCODE_A, SDL_KMOD_LCTRL, "")] // a shortcut
    [InlineData(SDL_SCANCODE_BACKSPACE, SDL_KMOD_NONE, "")]
    public void A_password_is_typed_without_an_input_method(SDL_Scancode key, SDL_Keymod modifiers, string expectedText)
    {
        var field = FocusNew(new TextInput { IsMasked = true });
        var press = Press(key);
        press.key.mod = modifiers;
        SendToWindow(press);
        play.Frames(1);
        Assert.Equal(expectedText, field.Text);
    }

    [Fact]
    public void Wide_letters_and_digits_of_a_Chinese_input_method_become_normal_ones()
    {
        var field = FocusNew(new TextInput());
        fixed (byte* wideText = "ｍＺ０９（鲸）\0"u8) SendToWindow(Type(wideText));
        play.Frames(1);
        Assert.Equal("mZ09（鲸）", field.Text);
    }

    [Theory]
    [InlineData("123456\r\n")] // a cell of a table
    [InlineData("\t123456\u00a0")] // a tab, and a no-break space as in web pages and Word
    [InlineData("\u3000123456 ")] // a Chinese space
    public void A_password_is_pasted_without_the_invisible_characters_around_it(string clipboard)
    {
        var field = FocusNew(new TextInput { IsMasked = true });
        var paste = Press(SDL_SCANCODE_V);
        paste.key.mod = SDL_KMOD_LCTRL;
        Display.Use(_ => SDL3.SDL_SetClipboardText(clipboard));
        SendToWindow(paste);
        play.Frames(1);
        Assert.Equal("123456", field.Text);
    }

    /// <summary>Adds a text field to the scene and gives it the focus.</summary>
    TextInput FocusNew(TextInput field)
    {
        var canvas = play.World.SceneRoot.AddChild("Canvas").Add<Canvas>();
        canvas.Node.AddChild("Password").Add<Box>().Node.Add(field);
        field.Focus();
        play.Frames(1);
        return field;
    }

    // ---- Events of the operating system ----

    void SendToWindow(params SDL_Event[] events)
    {
        var isWindowOpen = Display.Use(window =>
        {
            // Handles the events of earlier tests first, because they could release the keys that this test presses.
            window.HandleEvents(play.World);
            foreach (var next in events) SDL3.SDL_PushEvent(&next);
            return window.HandleEvents(play.World);
        });
        Assert.True(isWindowOpen);
    }

    /// <param name="x">Position as a fraction of the window's width.</param>
    static SDL_Event Finger(SDL_EventType type, float x) =>
        new() { tfinger = new() { type = type, fingerID = (SDL_FingerID)7, x = x, y = 0.5f } };

    // The time of mouse events is in milliseconds since the app started.

    static SDL_Event Press(byte button, ulong time) => MouseEvent(SDL_EVENT_MOUSE_BUTTON_DOWN, button, time);
    static SDL_Event Release(byte button, ulong time) => MouseEvent(SDL_EVENT_MOUSE_BUTTON_UP, button, time);

    static SDL_Event MouseEvent(SDL_EventType type, byte button, ulong time)
    {
        const ulong nanosecondsPerMillisecond = 1_000_000;
        return new() { button = new() { type = type, button = button, timestamp = time * nanosecondsPerMillisecond } };
    }

    static SDL_Event Press(SDL_Scancode key, bool isRepeat = false) =>
        new() { key = new() { type = SDL_EVENT_KEY_DOWN, scancode = key, repeat = isRepeat } };

    /// <summary>The player composes a word with an input method (IME).</summary>
    static SDL_Event Compose(byte* text) => new() { edit = new() { type = SDL_EVENT_TEXT_EDITING, text = text } };

    static SDL_Event Type(byte* text) => new() { text = new() { type = SDL_EVENT_TEXT_INPUT, text = text } };
}
