namespace Whale.Engine;

/// <summary>The keys that the app uses. <see cref="Escape"/> is the back key.</summary>
public enum Key
{
    Escape, Enter, Space, Backspace, Delete, Tab, Home, End,
    Left, Right, Up, Down,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Shift, Control, RightBracket, F11,

    /// <summary>The right mouse button. Unlike the left one, it is handled like a key.</summary>
    RightMouseButton,
}
