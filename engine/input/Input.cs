namespace Whale.Engine;

/// <summary>
/// The mouse, the first touch (they are one here) and the keys, as they stand in this frame.
/// Whoever drives the world says what happens; a press and a release between two frames are both seen, where they happened.
/// </summary>
public sealed class Input
{
    /// <summary>Screen points from one point of the <see cref="PointerPath"/> to the next.</summary>
    const float PathStep = 10;

    /// <summary>Of what happens between two frames. While the window is minimised there is no end to it.</summary>
    const int MostMoves = 100;

    readonly HashSet<Key> held = [];
    readonly HashSet<Key> pressed = [];
    readonly HashSet<Key> released = [];
    readonly List<Change> arrived = [];
    readonly List<Vector2> way = [default];
    ulong? firstFinger;

    /// <summary>In points of the screen, from the bottom left.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>How far the pointer moved since the last frame, or since it was pressed: a finger comes from nowhere.</summary>
    public Vector2 PointerMove => Pointer - way[0];

    /// <summary>
    /// Where the pointer went since the last frame, or since it was pressed, up to where it is now. Its points lie so close together
    /// that a quick finger misses nothing on its way.
    /// </summary>
    public IEnumerable<Vector2> PointerPath
    {
        get
        {
            for (var i = 1; i < way.Count; i++)
            {
                var steps = MathF.Ceiling(Vector2.Distance(way[i - 1], way[i]) / PathStep);
                for (var step = 1; step < steps; step++) yield return Vector2.Lerp(way[i - 1], way[i], step / steps);
                if (i + 1 < way.Count) yield return way[i];
            }
            yield return Pointer;
        }
    }

    public bool IsPointerDown => !IsPressKept && PointerPress.IsDown;
    public bool WasPointerPressed => !IsPressKept && PointerPress.HasBegun;
    public bool WasPointerReleased => !IsPressKept && PointerPress.HasEnded;

    /// <summary>Whether the player began to press anything: the game, or any key.</summary>
    public bool WasTouched => WasPointerPressed || pressed.Count > 0;

    /// <summary>Whether the player does anything with mouse or keys.</summary>
    public bool IsUsed => PointerMove != default || PointerPress.IsDown || WasTouched || held.Count > 0 || Wheel != 0;

    /// <summary>Notches that the wheel was turned, up being positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>What was typed, for text fields.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>The text field that has the focus, or null.</summary>
    public TextInput? Field { get; internal set; }

    public bool IsHeld(Key key) => held.Contains(key);
    public bool WasPressed(Key key) => pressed.Contains(key);
    public bool WasReleased(Key key) => released.Contains(key);

    /// <summary>The press as it is, also when a canvas keeps it.</summary>
    internal (bool IsDown, bool HasBegun, bool HasEnded) PointerPress;

    /// <summary>Whether the press went to a canvas that keeps it from the game.</summary>
    internal bool IsPressKept { get; set; }

    // ---- What happens, to be seen in the next frame ----

    public void MovePointer(Vector2 to)
    {
        if (arrived is [.., { Kind: Kind.Move } last] && (last.To == to || arrived.Count > MostMoves)) arrived.RemoveAt(arrived.Count - 1);
        arrived.Add(new Change { Kind = Kind.Move, To = to });
    }

    /// <summary>A finger comes down on the display, or moves on it. The first one is the pointer.</summary>
    /// <param name="finger">The system's number for this finger, from when it comes down until it is lifted.</param>
    public void Touch(ulong finger, Vector2 to)
    {
        if (firstFinger is { } first && first != finger) return;
        MovePointer(to);
        if (firstFinger == null) Press();
        firstFinger = finger;
    }

    public void Lift(ulong finger)
    {
        if (firstFinger != finger) return;
        Release();
        firstFinger = null;
    }

    public void Press() => arrived.Add(new Change { Kind = Kind.Press });
    public void Release() => arrived.Add(new Change { Kind = Kind.Release });
    public void Press(Key key) => arrived.Add(new Change { Kind = Kind.PressKey, Key = key });
    public void Release(Key key) => arrived.Add(new Change { Kind = Kind.ReleaseKey, Key = key });
    public void Type(string text) => arrived.Add(new Change { Kind = Kind.Type, Text = text });
    public void TurnWheel(float notches) => arrived.Add(new Change { Kind = Kind.Wheel, To = new Vector2(0, notches) });

    internal void Advance()
    {
        if (!PointerPress.IsDown) IsPressKept = false;
        PointerPress = (PointerPress.IsDown, false, false);
        (Wheel, Typed, Field) = (0, "", null);
        pressed.Clear();
        released.Clear();
        way.Clear();
        way.Add(Pointer);
        var taken = 0;
        while (taken < arrived.Count && !IsForNextFrame(arrived[taken])) Take(arrived[taken++]);
        arrived.RemoveRange(0, taken);
    }

    /// <summary>A frame has one press and one release at most, of the pointer and of each key, and the pointer stays where it was pressed.</summary>
    bool IsForNextFrame(Change change) => change.Kind switch
    {
        Kind.Move => PointerPress.HasBegun && change.To != Pointer,
        Kind.Press => PointerPress.HasBegun,
        Kind.Release => PointerPress is { HasBegun: true, HasEnded: true },
        Kind.PressKey => pressed.Contains(change.Key) && !held.Contains(change.Key),
        Kind.ReleaseKey => pressed.Contains(change.Key) && released.Contains(change.Key),
        _ => false,
    };

    void Take(Change change)
    {
        switch (change.Kind)
        {
            case Kind.Move:
                Pointer = change.To;
                way.Add(Pointer);
                break;
            case Kind.Press when !PointerPress.IsDown:
                (PointerPress.IsDown, PointerPress.HasBegun) = (true, true);
                way.Clear();
                way.Add(Pointer);
                break;
            case Kind.Release when PointerPress.IsDown: (PointerPress.IsDown, PointerPress.HasEnded) = (false, true); break;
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
