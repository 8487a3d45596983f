using System.Text;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL_Scancode;
using static SDL.SDL3;

namespace Whale.Engine;

/// <summary>Passes mouse, touch and keyboard events from SDL to a world's input.</summary>
sealed unsafe class InputEvents(SDL_Window* window)
{
    /// <summary>
    /// A press that follows the last one within this many nanoseconds is ignored. Under the window managers of Xfce and LXQt, SDL reports a
    /// very short click twice, 5 to 10 ms apart. Two taps of a child are at least 80 ms apart.
    /// </summary>
    const ulong RepeatedPressTime = 30_000_000;

    /// <summary>
    /// Characters that the keys of the number pad type, in the order of their scancodes. Enter (\r) is only a placeholder.
    /// </summary>
    const string NumberPad = "/*-+\r1234567890.";

    /// <summary>Time of the last press with the left mouse button, in nanoseconds.</summary>
    ulong lastPressTime;

    /// <summary>Whether the player is composing a Chinese word. The input method (IME) then handles the keys.</summary>
    bool isComposing;

    public void Pass(in SDL_Event happened, World world)
    {
        var input = world.Input;
        switch (happened.Type)
        {
            case SDL_EVENT_MOUSE_MOTION:
                var windowPosition = new Vector2(happened.motion.x, happened.motion.y);
                var pixel = windowPosition * SDL_GetWindowPixelDensity(window);
                input.MoveMouse(world.ScreenPointAt(pixel));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN: PressMouse(happened.button, input); break;
            case SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT: input.ReleaseMouse(); break;
            case SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_RIGHT: input.Release(Key.RightMouseButton); break;
            case SDL_EVENT_MOUSE_WHEEL: input.TurnWheel(happened.wheel.y); break;

            case SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION:
                // A finger's position is a fraction of the window's size.
                var windowFraction = new Vector2(happened.tfinger.x, happened.tfinger.y);
                input.Touch((ulong)happened.tfinger.fingerID, world.ScreenPointAtFraction(windowFraction));
                break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED: input.Lift((ulong)happened.tfinger.fingerID); break;

            case SDL_EVENT_KEY_DOWN when !isComposing: PressKey(happened.key, input); break;
            case SDL_EVENT_KEY_UP when KeyMap.Of(happened.key.scancode) is { } releasedKey: input.Release(releasedKey); break;
            case SDL_EVENT_TEXT_INPUT:
                var typedText = happened.text.GetText() ?? "";
                input.Type(string.Concat(typedText.Select(ToNormalWidth)));
                break;
            case SDL_EVENT_TEXT_EDITING:
                var isTextEmpty = happened.edit.text == null || *happened.edit.text == 0;
                isComposing = !isTextEmpty;
                break;
        }
    }

    /// <summary>Makes the keys act again after the input method (IME) was closed.</summary>
    public void EndComposition() => isComposing = false;

    /// <summary>
    /// Returns the usual letter or digit for a wide one, such as "a" for "ａ". Shift and space switch a Chinese input method (IME) to wide
    /// letters, often by accident. A name would then belong to another child.
    /// </summary>
    static char ToNormalWidth(char character)
    {
        const int offsetOfWideCharacters = 'ａ' - 'a';
        var isWide = character is >= '０' and <= '９' or >= 'Ａ' and <= 'Ｚ' or >= 'ａ' and <= 'ｚ';
        return isWide ? (char)(character - offsetOfWideCharacters) : character;
    }

    void PressMouse(in SDL_MouseButtonEvent pressed, Input input)
    {
        if (pressed.Button == SDLButton.SDL_BUTTON_RIGHT) input.Press(Key.RightMouseButton);
        if (pressed.Button != SDLButton.SDL_BUTTON_LEFT) return;
        // The time is measured from the last press, not from its release: with tap-to-click, a touchpad on Linux sends the release together
        // with the next press.
        var isRepeated = pressed.timestamp - lastPressTime < RepeatedPressTime;
        if (isRepeated) return;
        lastPressTime = pressed.timestamp;
        input.PressMouse();
    }

    void PressKey(in SDL_KeyboardEvent pressed, Input input)
    {
        if (!pressed.repeat && KeyMap.Of(pressed.scancode) is { } key)
        {
            input.Press(key);
            if (key == Key.F11) ToggleFullscreen();
            var isPaste = key == Key.V && (pressed.mod & SDL_Keymod.SDL_KMOD_CTRL) != 0;
            // A text copied from a table or a chat often has a line break, a tab or spaces around it. They would be invisible in a password.
            if (isPaste) input.Type((SDL_GetClipboardText() ?? "").Trim());
        }

        // While text input is active, SDL reports the typed text with events of its own.
        if (input.FocusedField && !SDL_TextInputActive(window)) input.Type(TextOf(pressed));
    }

    void ToggleFullscreen()
    {
        var isFullscreen = SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);
        SDL_SetWindowFullscreen(window, !isFullscreen);
    }

    /// <summary>Returns the character that a key types without an input method (IME), or an empty string.</summary>
    static string TextOf(in SDL_KeyboardEvent pressed)
    {
        var isCommand = (pressed.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_GUI)) != 0;
        if (isCommand) return "";
        var typesText = Rune.TryCreate(KeyCodeOf(pressed), out var character) && !Rune.IsControl(character);
        return typesText ? character.ToString() : "";
    }

    /// <summary>Returns the code of a key, which is the Unicode code of its character, if the key has one.</summary>
    static int KeyCodeOf(in SDL_KeyboardEvent pressed)
    {
        var isOperator = pressed.scancode is >= SDL_SCANCODE_KP_DIVIDE and <= SDL_SCANCODE_KP_PLUS;
        var isDigitOrPoint = pressed.scancode is >= SDL_SCANCODE_KP_1 and <= SDL_SCANCODE_KP_PERIOD;
        var hasNumLock = (pressed.mod & SDL_Keymod.SDL_KMOD_NUM) != 0;
        // For the number pad, SDL's codes aren't those of the characters.
        if (isOperator || isDigitOrPoint && hasNumLock) return NumberPad[pressed.scancode - SDL_SCANCODE_KP_DIVIDE];
        return (int)SDL_GetKeyFromScancode(pressed.scancode, pressed.mod, key_event: false);
    }
}
