using System.Numerics;

namespace Whale.Engine;

/// <summary>
/// The mouse, the first touch (they are one here) and the keys, as they stand in this frame.
/// Whoever drives the world says what happens; a press and a release between two frames are both seen.
/// </summary>
public sealed class Input
{
    readonly HashSet<Key> held = [];
    readonly HashSet<Key> pressed = [];
    readonly HashSet<Key> released = [];
    readonly List<Change> arrived = [];

    /// <summary>In points of the 2400 x 1080 screen, from the bottom left.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>How far the pointer moved since the last frame.</summary>
    public Vector2 PointerMove { get; private set; }

    public bool IsPointerDown => !IsPressKept && PointerPress.IsDown;
    public bool WasPointerPressed => !IsPressKept && PointerPress.HasBegun;
    public bool WasPointerReleased => !IsPressKept && PointerPress.HasEnded;

    /// <summary>Notches that the wheel was turned, up being positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>What was typed, for text fields.</summary>
    public string Typed { get; private set; } = "";

    public bool IsHeld(Key key) => held.Contains(key);
    public bool WasPressed(Key key) => pressed.Contains(key);
    public bool WasReleased(Key key) => released.Contains(key);

    /// <summary>The press as it is, also when a canvas keeps it.</summary>
    internal (bool IsDown, bool HasBegun, bool HasEnded) PointerPress;

    /// <summary>Whether the press went to a canvas that keeps it from the game.</summary>
    internal bool IsPressKept { get; set; }

    // ---- What happens, to be seen in the next frame ----

    /// <summary>Of several moves in a row the last one counts; while the window is minimised there are hundreds a second.</summary>
    public void MovePointer(Vector2 to)
    {
        if (arrived is [.., { Kind: Kind.Move }]) arrived.RemoveAt(arrived.Count - 1);
        arrived.Add(new Change { Kind = Kind.Move, To = to });
    }

    public void Press() => arrived.Add(new Change { Kind = Kind.Press });
    public void Release() => arrived.Add(new Change { Kind = Kind.Release });
    public void Press(Key key) => arrived.Add(new Change { Kind = Kind.PressKey, Key = key });
    public void Release(Key key) => arrived.Add(new Change { Kind = Kind.ReleaseKey, Key = key });
    public void Type(string text) => arrived.Add(new Change { Kind = Kind.Type, Text = text });
    public void TurnWheel(float notches) => arrived.Add(new Change { Kind = Kind.Wheel, To = new Vector2(0, notches) });

    internal void Advance()
    {
        var before = Pointer;
        if (!PointerPress.IsDown) IsPressKept = false;
        PointerPress = (PointerPress.IsDown, false, false);
        (Wheel, Typed) = (0, "");
        pressed.Clear();
        released.Clear();
        foreach (var change in arrived) Take(change);
        arrived.Clear();
        PointerMove = Pointer - before;
    }

    void Take(Change change)
    {
        switch (change.Kind)
        {
            case Kind.Move: Pointer = change.To; break;
            case Kind.Press: (PointerPress.IsDown, PointerPress.HasBegun) = (true, true); break;
            case Kind.Release: (PointerPress.IsDown, PointerPress.HasEnded) = (false, true); break;
            case Kind.PressKey when held.Add(change.Key): pressed.Add(change.Key); break;
            case Kind.ReleaseKey when held.Remove(change.Key): released.Add(change.Key); break;
            case Kind.Type: Typed += change.Text; break;
            case Kind.Wheel: Wheel += change.To.Y; break;
        }
    }

    enum Kind { Move, Press, Release, PressKey, ReleaseKey, Type, Wheel }

    struct Change
    {
        public Kind Kind;
        public Vector2 To;
        public Key Key;
        public string Text;
    }
}
