namespace Whale.Engine;

/// <summary>
/// State of the mouse, the touches and the keys in this frame. The pointer is the mouse or the first finger. The window reports events to
/// this class. A press and a release between two frames are both registered, each at its own position.
/// </summary>
public sealed class Input
{
    /// <summary>Largest distance between consecutive points of the <see cref="PointerPath"/>, in screen points.</summary>
    const float PathStep = 10;

    /// <summary>
    /// If more events than this are waiting, a pointer movement replaces the previous one, so that movements don't pile up while the window
    /// is minimised.
    /// </summary>
    const int MaxMoves = 100;

    readonly List<Change> arrived = [];
    readonly List<Vector2> path = [default];
    readonly List<Finger> furtherFingers = [];

    /// <summary>
    /// Fingers on the display by their IDs. The value is null if <see cref="ReleaseAll"/> has ended the touch, although the finger is still
    /// down.
    /// </summary>
    readonly Dictionary<ulong, Finger?> fingers = [];

    public Input() => CurrentFinger = First;

    /// <summary>
    /// Position of the pointer in screen points, from the bottom left. In a hook such as <see cref="Component.OnPointerPress"/>, this is the
    /// position of the finger that has caused the call.
    /// </summary>
    public Vector2 PointerPosition => CurrentFinger.Point;

    /// <summary>Movement of the pointer since the last frame, or 0 if it was pressed in this frame.</summary>
    public Vector2 PointerDelta => First.Delta;

    /// <summary>Closely spaced points along the pointer's path since the last frame.</summary>
    public IEnumerable<Vector2> PointerPath
    {
        get
        {
            for (var i = 1; i < path.Count; i++)
            {
                var steps = MathF.Ceiling(Vector2.Distance(path[i - 1], path[i]) / PathStep);
                for (var step = 1; step < steps; step++) yield return Vector2.Lerp(path[i - 1], path[i], step / steps);
                if (i + 1 < path.Count) yield return path[i];
            }
            yield return PointerPosition;
        }
    }

    public bool IsPointerDown => !IsPressHidden && First.IsDown;
    public bool WasPointerPressed => !IsPressHidden && First.WasPressed;
    public bool WasPointerReleased => !IsPressHidden && First.WasReleased;

    /// <summary>All fingers on the touchscreen except the first one, which acts as the pointer.</summary>
    public IReadOnlyList<Finger> FurtherFingers => furtherFingers;

    /// <summary>Whether the player pressed the mouse button, touched the screen or pressed a key in this frame.</summary>
    public bool WasAnythingPressed => WasPointerPressed || Keys.WasAnyPressed || furtherFingers.Exists(static finger => finger.WasPressed);

    /// <summary>Whether the mouse, a finger or a key is used in this frame.</summary>
    public bool HasActivity => PointerDelta != default || First.IsDown || WasAnythingPressed || furtherFingers.Count > 0 || Keys.IsAnyHeld || WheelTurn != 0;

    /// <summary>Text that the player has typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>The text field that has the focus, or null.</summary>
    public TextInput? FocusedField { get; internal set; }

    // While a page or popup covers the game, Wheel is 0, and IsHeld and WasPressed return false, so a game needn't check whether one is open.

    /// <summary>Number of notches that the mouse wheel turned in this frame. Up is positive.</summary>
    public float Wheel => IsGameCovered ? 0 : WheelTurn;

    public bool IsHeld(Key key) => !IsGameCovered && Keys.IsHeld(key);
    public bool WasPressed(Key key) => !IsGameCovered && Keys.WasPressed(key);

    /// <summary>Whether a key was released in this frame. When a page opens or closes, all held keys are released.</summary>
    public bool WasReleased(Key key) => Keys.WasReleased(key);

    /// <summary>The keys for controls and text fields, which also work on a page or popup that covers the game.</summary>
    internal Keys Keys { get; } = new();

    /// <summary>The turn of the mouse wheel that lists read. It works on a page that covers the game too.</summary>
    internal float WheelTurn { get; private set; }

    /// <summary>Whether a <see cref="Box.IsModal">modal</see> page or popup is open.</summary>
    internal bool IsGameCovered { get; private set; }

    /// <summary>The mouse or the first finger.</summary>
    internal Finger First { get; } = new(isPointer: true);

    /// <summary>The finger whose hooks are being called. At any other time, it is the <see cref="First"/> one.</summary>
    internal Finger CurrentFinger { get; set; }

    /// <summary>See <see cref="Scene.HasMultiTouch"/>.</summary>
    internal bool HasMultiTouch { get; set; } = true;

    /// <summary>
    /// Whether all presses ended in this frame although the player hasn't lifted anything, for example because the window has lost the
    /// focus. Don't treat this as a click or a drop.
    /// </summary>
    public bool IsInterrupted { get; private set; }

    /// <summary>Whether the press began on a canvas with <see cref="Canvas.HidesPressesFromGame"/>.</summary>
    internal bool IsPressHidden { get; set; }

    // ---- Events, which are processed in the next frame ----

    public void MovePointer(Vector2 to) => Move(First, to);
    public void Press() => arrived.Add(new Change { Kind = Kind.Press, Finger = First });
    public void Release() => arrived.Add(new Change { Kind = Kind.Release, Finger = First });

    /// <summary>Reports a finger that touched the display or moved on it.</summary>
    /// <param name="finger">The system's ID of the finger.</param>
    public void Touch(ulong finger, Vector2 to)
    {
        if (fingers.TryGetValue(finger, out var known))
        {
            if (known != null) Move(known, to);
            return;
        }
        var isPointer = !fingers.ContainsValue(First);
        var added = fingers[finger] = isPointer ? First : new Finger(isPointer: false);
        Move(added, to);
        arrived.Add(new Change { Kind = Kind.Press, Finger = added });
    }

    public void Lift(ulong finger)
    {
        if (fingers.Remove(finger, out var known) && known != null) arrived.Add(new Change { Kind = Kind.Release, Finger = known });
    }

    /// <summary>Releases all fingers and keys, for example when the window loses the focus or a popup opens.</summary>
    internal void ReleaseAll()
    {
        foreach (var finger in fingers.Keys.ToArray()) fingers[finger] = null;
        var isPressed = First.IsDown || furtherFingers.Count > 0 || Keys.IsAnyHeld;
        if (isPressed || arrived.Exists(static change => change.Kind is Kind.Press or Kind.PressKey))
            arrived.Add(new Change { Kind = Kind.ReleaseAll });
    }

    public void Press(Key key) => arrived.Add(new Change { Kind = Kind.PressKey, Key = key });
    public void Release(Key key) => arrived.Add(new Change { Kind = Kind.ReleaseKey, Key = key });
    public void Type(string text) => arrived.Add(new Change { Kind = Kind.Type, Text = text });
    public void TurnWheel(float notches) => arrived.Add(new Change { Kind = Kind.Wheel, To = new Vector2(0, notches) });

    void Move(Finger finger, Vector2 to)
    {
        if (arrived is [.., { Kind: Kind.Move } last] && last.Finger == finger && (last.To == to || arrived.Count > MaxMoves))
            arrived.RemoveAt(arrived.Count - 1);
        arrived.Add(new Change { Kind = Kind.Move, Finger = finger, To = to });
    }

    internal void Advance(bool isGameCovered)
    {
        IsGameCovered = isGameCovered;
        if (!First.IsDown) IsPressHidden = false;
        First.Advance();
        furtherFingers.RemoveAll(static finger => !finger.IsDown);
        foreach (var finger in furtherFingers) finger.Advance();
        (WheelTurn, Typed, FocusedField, IsInterrupted) = (0, "", null, false);
        Keys.Advance();
        path.Clear();
        path.Add(PointerPosition);
        var taken = 0;
        while (taken < arrived.Count && !IsForNextFrame(arrived[taken])) Take(arrived[taken++]);
        arrived.RemoveRange(0, taken);
    }

    /// <summary>Returns whether an event waits for the next frame, so that quick presses stay separate and typed text in order.</summary>
    bool IsForNextFrame(Change change) => change.Kind switch
    {
        Kind.Move => (change.Finger.WasPressed || change.Finger.WasReleased) && change.To != change.Finger.Point,
        Kind.Press => change.Finger.WasPressed || IsInterrupted,
        Kind.Release => change.Finger is { WasPressed: true, WasReleased: true },
        Kind.ReleaseAll => WasAnythingPressed,
        Kind.PressKey => Keys.WasPressed(change.Key) && !Keys.IsHeld(change.Key) || IsInterrupted || TextInput.HasEdited(Keys),
        Kind.ReleaseKey => Keys.WasPressed(change.Key) && Keys.WasReleased(change.Key),
        Kind.Type => TextInput.HasEdited(Keys),
        _ => false,
    };

    void Take(Change change)
    {
        switch (change.Kind)
        {
            case Kind.Move:
                change.Finger.MoveTo(change.To);
                if (change.Finger == First) path.Add(PointerPosition);
                break;
            case Kind.Press when change.Finger != First:
                if (!HasMultiTouch) break;
                change.Finger.Press();
                furtherFingers.Add(change.Finger);
                break;
            case Kind.Press when !First.IsDown:
                First.Press();
                path.Clear();
                path.Add(PointerPosition);
                break;
            case Kind.Release: change.Finger.Lift(); break;
            case Kind.ReleaseAll:
                First.Lift();
                foreach (var finger in furtherFingers) finger.Lift();
                Keys.ReleaseAll();
                IsInterrupted = true;
                break;
            case Kind.PressKey: Keys.Press(change.Key); break;
            case Kind.ReleaseKey: Keys.Release(change.Key); break;
            case Kind.Type: Typed += change.Text; break;
            case Kind.Wheel: WheelTurn += change.To.Y; break;
        }
    }

    enum Kind { Move, Press, Release, ReleaseAll, PressKey, ReleaseKey, Type, Wheel }

    struct Change
    {
        public Kind Kind;
        public Finger Finger;
        public Vector2 To;
        public Key Key;
        public string Text;
    }
}
