using Raylib_cs;

namespace Whale.Engine;

/// <summary>Which key of the keyboard is which of ours.</summary>
static class Keys
{
    public static readonly (Key Key, KeyboardKey Code)[] All =
    [
        .. Enum.GetValues<Key>().Where(key => key != Key.RightButton).Select(key => (key, CodeOf(key))),
        (Key.Enter, KeyboardKey.KpEnter), (Key.Shift, KeyboardKey.RightShift), (Key.Control, KeyboardKey.RightControl),
    ];

    static KeyboardKey CodeOf(Key key) => key switch
    {
        >= Key.A and <= Key.Z => KeyboardKey.A + (key - Key.A),
        >= Key.Digit0 and <= Key.Digit9 => KeyboardKey.Zero + (key - Key.Digit0),
        Key.Shift => KeyboardKey.LeftShift,
        Key.Control => KeyboardKey.LeftControl,
        _ => Enum.Parse<KeyboardKey>(key.ToString()),
    };
}
