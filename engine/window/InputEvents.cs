using System.Text;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace Whale.Engine;

/// <summary>Passes mouse, touch and keyboard events from SDL to a world's input.</summary>
sealed unsafe class InputEvents(SDL_Window* window)
{
    /// <summary>
    /// A press that follows the last one within this many nanoseconds is ignored. Under the window managers of Xfce and LXQt, SDL reports a
    /// very short click twice, 5 to 10 ms apart. Two taps of a child are at least 80 ms apart.
    /// </summary>
    const ulong EchoTime = 30_000_000;

    /// <summary>Characters that the keys of the number pad type, in the order of their scancodes.</summary>
    const string NumberPad = "/*-+\r1234567890.";

    ulong pressTime;

    /// <summary>Whether the player is composing a Chinese word. The input method (IME) then handles the keys.</summary>
    public bool IsComposing { private get; set; }

    public void Pass(in SDL_Event happened, World world)
    {
        var input = world.Input;
        switch (happened.Type)
        {
            case SDL_EVENT_MOUSE_MOTION:
                input.MovePointer(world.ScreenPointAt(new Vector2(happened.motion.x, happened.motion.y) * SDL_GetWindowPixelDensity(window)));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                // The last release doesn't count: with tap-to-click, a touchpad on Linux sends it together with the next press.
                if (happened.button.timestamp - pressTime < EchoTime) break;
                pressTime = happened.button.timestamp;
                input.Press();
                break;
            case SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT: input.Release(); break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_RIGHT: input.Press(Key.RightButton); break;
            case SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_RIGHT: input.Release(Key.RightButton); break;
            case SDL_EVENT_MOUSE_WHEEL: input.TurnWheel(happened.wheel.y); break;

            case SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION:
                input.Touch((ulong)happened.tfinger.fingerID, world.PointIn(new(happened.tfinger.x, happened.tfinger.y)));
                break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED: input.Lift((ulong)happened.tfinger.fingerID); break;

            case SDL_EVENT_KEY_DOWN when !IsComposing:
                if (!happened.key.repeat && KeyMap.Of(happened.key.scancode) is { } key) PressKey(key, happened.key.mod, input);
                if (input.FocusedField && !SDL_TextInputActive(window)) input.Type(TextOf(happened.key));
                break;
            case SDL_EVENT_KEY_UP when KeyMap.Of(happened.key.scancode) is { } released: input.Release(released); break;
            case SDL_EVENT_TEXT_INPUT: input.Type(happened.text.GetText() ?? ""); break;
            case SDL_EVENT_TEXT_EDITING: IsComposing = happened.edit.text != null && *happened.edit.text != 0; break;
        }
    }

    void PressKey(Key key, SDL_Keymod modifiers, Input input)
    {
        input.Press(key);
        if (key == Key.F11) SDL_SetWindowFullscreen(window, !SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        if (key == Key.V && (modifiers & SDL_Keymod.SDL_KMOD_CTRL) != 0) input.Type(SDL_GetClipboardText() ?? "");
    }

    /// <summary>Returns the character that a key types without an input method (IME), or an empty string.</summary>
    static string TextOf(in SDL_KeyboardEvent pressed)
    {
        const SDL_Keymod commands = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_GUI;
        var isOperator = pressed.scancode is >= SDL_Scancode.SDL_SCANCODE_KP_DIVIDE and <= SDL_Scancode.SDL_SCANCODE_KP_PLUS;
        var isDigit = pressed.scancode is >= SDL_Scancode.SDL_SCANCODE_KP_1 and <= SDL_Scancode.SDL_SCANCODE_KP_PERIOD;
        var hasNumLock = (pressed.mod & SDL_Keymod.SDL_KMOD_NUM) != 0;
        var code = isOperator || isDigit && hasNumLock
            ? NumberPad[pressed.scancode - SDL_Scancode.SDL_SCANCODE_KP_DIVIDE]
            : (int)SDL_GetKeyFromScancode(pressed.scancode, pressed.mod, false);
        return (pressed.mod & commands) == 0 && Rune.TryCreate(code, out var letter) && !Rune.IsControl(letter) ? letter.ToString() : "";
    }
}
