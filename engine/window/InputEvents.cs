using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace Whale.Engine;

/// <summary>Passes mouse, touch and keyboard events from SDL to a world's input.</summary>
sealed unsafe class InputEvents(SDL_Window* window)
{
    /// <summary>
    /// A press that follows the last release within this many nanoseconds is ignored. Under the window managers of Xfce and LXQt, SDL reports
    /// a very short click twice.
    /// </summary>
    const ulong EchoTime = 20_000_000;

    ulong releaseTime;

    /// <summary>Whether the player is composing a Chinese word. The input method (IME) then handles the keys.</summary>
    bool isComposing;

    public void Pass(in SDL_Event happened, World world)
    {
        var input = world.Input;
        switch (happened.Type)
        {
            case SDL_EVENT_MOUSE_MOTION:
                input.MovePointer(world.ScreenPointAt(new Vector2(happened.motion.x, happened.motion.y) * SDL_GetWindowPixelDensity(window)));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                if (happened.button.timestamp > releaseTime + EchoTime) input.Press();
                break;
            case SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_LEFT:
                releaseTime = happened.button.timestamp;
                input.Release();
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN when happened.button.Button == SDLButton.SDL_BUTTON_RIGHT: input.Press(Key.RightButton); break;
            case SDL_EVENT_MOUSE_BUTTON_UP when happened.button.Button == SDLButton.SDL_BUTTON_RIGHT: input.Release(Key.RightButton); break;
            case SDL_EVENT_MOUSE_WHEEL: input.TurnWheel(happened.wheel.y); break;

            case SDL_EVENT_FINGER_DOWN or SDL_EVENT_FINGER_MOTION:
                input.Touch((ulong)happened.tfinger.fingerID, world.PointIn(new(happened.tfinger.x, happened.tfinger.y)));
                break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED: input.Lift((ulong)happened.tfinger.fingerID); break;

            case SDL_EVENT_KEY_DOWN when !happened.key.repeat && !isComposing && KeyMap.Of(happened.key.scancode) is { } key:
                input.Press(key);
                if (key == Key.F11) SDL_SetWindowFullscreen(window, !SDL_GetWindowFlags(window).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
                if (key == Key.V && (happened.key.mod & SDL_Keymod.SDL_KMOD_CTRL) != 0) input.Type(SDL_GetClipboardText() ?? "");
                break;
            case SDL_EVENT_KEY_UP when KeyMap.Of(happened.key.scancode) is { } key: input.Release(key); break;
            case SDL_EVENT_TEXT_INPUT: input.Type(happened.text.GetText() ?? ""); break;
            case SDL_EVENT_TEXT_EDITING: isComposing = happened.edit.text != null && *happened.edit.text != 0; break;
        }
    }
}
