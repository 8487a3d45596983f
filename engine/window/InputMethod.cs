using SDL;
using static SDL.SDL3;

namespace Whale.Engine;

/// <summary>
/// Turns the Chinese input method (IME) on while a text field has the focus. At any other time it is off, so that games get all keys.
/// </summary>
sealed unsafe class InputMethod(SDL_Window* window, InputEvents events)
{
    /// <summary>The text field that has the focus, or null.</summary>
    TextInput? textField;

    /// <summary>Corners of the text field in the window, as the input method knows them.</summary>
    (Vector2 BottomLeft, Vector2 TopRight) fieldArea;

    /// <summary>Moves the input method to the text field that has the focus, or turns it off for null.</summary>
    public void MoveTo(TextInput? focusedField)
    {
        if (focusedField != textField) SwitchTo(focusedField);
        if (focusedField) PlaceAt(focusedField.Node.Get<Box>()!);
    }

    /// <summary>
    /// Turns the input method on for a text field, or off for null. It also stays off for a masked field, because it would show the password
    /// and turn its letters into Chinese.
    /// </summary>
    void SwitchTo(TextInput? focusedField)
    {
        textField = focusedField;
        SDL_StopTextInput(window);
        events.EndComposition();
        if (!textField) return;
        // For a password, key events are enough. But on Windows, the touch keyboard sends only text, no key events.
        var needsTextInput = !textField.IsMasked || OperatingSystem.IsWindows();
        if (!needsTextInput) return;
        SDL_StartTextInput(window);
        if (textField.IsMasked) Win32.TurnInputMethodOff(Win32.HandleOf(window));
    }

    /// <summary>Places the candidate window of the input method at the text field.</summary>
    void PlaceAt(Box box)
    {
        var density = SDL_GetWindowPixelDensity(window);
        var bottomLeft = box.World.PixelOf(box.LocalToScreen(box.Corner)) / density;
        var topRight = box.World.PixelOf(box.LocalToScreen(box.Corner + box.Size)) / density;
        if (fieldArea == (bottomLeft, topRight)) return;
        fieldArea = (bottomLeft, topRight);

        // In the window, y points down.
        var width = topRight.X - bottomLeft.X;
        var height = bottomLeft.Y - topRight.Y;
        var area = new SDL_Rect { x = (int)bottomLeft.X, y = (int)topRight.Y, w = (int)width, h = (int)height };
        SDL_SetTextInputArea(window, &area, cursor: 0);
    }
}
