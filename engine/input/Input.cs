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
    const int WaitingEventsBeforeMovesMerge = 100;

    /// <summary>
    /// Width of the window's edge in screen points. Children who grip a touchscreen, or rest a hand on it, touch it there without meaning to.
    /// So a finger that comes down on the edge counts only if it taps or moves on.
    /// </summary>
    public const float EdgeWidth = 40;

    readonly World world;
    readonly PalmRejection palmRejection;

    /// <summary>Events that were reported, but not processed yet.</summary>
    readonly List<WaitingEvent> waitingEvents = [];

    /// <summary>Points at which the system has reported the pointer since the last frame. The first one is where the path begins.</summary>
    readonly List<Vector2> reportedPoints = [default];

    readonly List<Finger> furtherFingers = [];

    /// <summary>Whether a text field had the focus at the end of the last frame, so that it gets the keys of this one.</summary>
    bool isTyping;

    internal Input(World world)
    {
        this.world = world;
        palmRejection = new PalmRejection(world);
        CurrentFinger = FirstFinger;
    }

    // In all names, "pressed" and "released" stand for what has happened in this frame. "Held" lasts from the press until the release.

    // ---- The pointer and the fingers ----

    /// <summary>
    /// Position of the pointer in screen points, from the bottom left. In a hook such as <see cref="Component.OnPointerPress"/>, this is
    /// the position of the finger that has caused the call.
    /// </summary>
    public Vector2 PointerPosition => CurrentFinger.Point;

    /// <summary>Movement of the pointer since the last frame, or 0 if it was pressed in this frame.</summary>
    public Vector2 PointerDelta => FirstFinger.Delta;

    /// <summary>Closely spaced points along the pointer's path since the last frame.</summary>
    public IEnumerable<Vector2> PointerPath
    {
        get
        {
            for (var i = 1; i < reportedPoints.Count; i++)
            {
                var start = reportedPoints[i - 1];
                var end = reportedPoints[i];
                var steps = MathF.Ceiling(Vector2.Distance(start, end) / PathStep);
                for (var step = 1; step < steps; step++) yield return Vector2.Lerp(start, end, step / steps);
                yield return end;
            }

            // The path of a pointer that hasn't moved is a single point.
            var hasMoved = reportedPoints.Count > 1;
            if (!hasMoved) yield return FirstFinger.Point;
        }
    }

    public bool IsPointerHeld => FirstFinger is { IsDown: true, IsForGame: true };
    public bool WasPointerPressed => FirstFinger is { WasPressed: true, IsForGame: true };
    public bool WasPointerReleased => FirstFinger is { WasReleased: true, IsForGame: true };

    /// <summary>
    /// All fingers that are down, except the one that acts as the pointer. A pressed mouse button counts too, but a resting hand doesn't.
    /// </summary>
    public IReadOnlyList<Finger> FurtherFingers => furtherFingers;

    /// <summary>The finger or the mouse that acts as the pointer. If it holds a button, a later one can replace it.</summary>
    internal Finger FirstFinger { get; private set; } = new();

    /// <summary>
    /// The <see cref="FirstFinger"/>, and then the <see cref="FurtherFingers"/>. Enumerating them allocates memory, so code that runs in
    /// each frame of every scene doesn't use this.
    /// </summary>
    internal IEnumerable<Finger> Fingers => furtherFingers.Prepend(FirstFinger);

    /// <summary>The finger whose hooks are being called. At any other time, it is the <see cref="FirstFinger"/> one.</summary>
    internal Finger CurrentFinger { get; set; }

    /// <summary>See <see cref="Scene.HasMultiTouch"/>.</summary>
    internal bool HasMultiTouch { get; set; } = true;

    /// <summary>See <see cref="Scene.HoldsSeveralFingers"/>.</summary>
    internal bool HoldsSeveralFingers { get; set; }

    /// <summary>
    /// Whether a press ended in this frame although the player hasn't lifted anything, for example because the window has lost the focus.
    /// Don't treat this as a click or a drop.
    /// </summary>
    public bool IsInterrupted { get; private set; }

    // ---- The keyboard and the mouse wheel ----

    // While a page or popup covers the game, Wheel is 0, and IsHeld and WasPressed return false, so a game needn't check whether one is
    // open.

    /// <summary>Number of notches that the mouse wheel turned in this frame. Up is positive.</summary>
    public float Wheel => IsGameCovered ? 0 : WheelForUI;

    public bool IsHeld(Key key) => !IsGameCovered && Keys.IsHeld(key);
    public bool WasPressed(Key key) => !IsGameCovered && Keys.WasPressed(key);

    /// <summary>
    /// Whether a key was released in this frame. This also works while a page covers the game. When the page opens, all held keys are
    /// released, and the game must notice it.
    /// </summary>
    public bool WasReleased(Key key) => Keys.WasReleased(key);

    /// <summary>
    /// Whether the back key was pressed in this frame. Unlike <see cref="WasPressed"/>, this also works while a page covers the game. So the
    /// game can tell the key from a back button on the screen.
    /// </summary>
    public bool WasBackKeyPressed => Keys.WasPressed(Key.Escape);

    /// <summary>
    /// Whether <see cref="WasPressedByAuthor"/> works. The kit's <c>AuthorTools</c> set this. A child never has these keys, because they can
    /// skip levels and erase progress.
    /// </summary>
    public bool HasAuthorKeys { get; set; }

    /// <summary>
    /// Whether the author of a scene has pressed a key to try something out, such as another level. Unlike <see cref="WasPressed"/>, this
    /// also works while a page covers the game, but not while a text field has the focus.
    /// </summary>
    public bool WasPressedByAuthor(Key key) => HasAuthorKeys && !isTyping && Keys.WasPressed(key);

    /// <summary>Text that the player has typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    /// <summary>The text field that has the focus, or null. The field sets this again in each frame, until it loses the focus.</summary>
    public TextInput? FocusedField { get; internal set; }

    /// <summary>The keys for controls and text fields, which also work on a page or popup that covers the game.</summary>
    internal Keys Keys { get; } = new();

    /// <summary>Like <see cref="Wheel"/>, but also works on a page or popup that covers the game. For lists.</summary>
    internal float WheelForUI { get; private set; }

    /// <summary>Whether a <see cref="Box.IsModal">modal</see> page or popup is open.</summary>
    internal bool IsGameCovered { get; private set; }

    // ---- All devices ----

    /// <summary>Whether the player pressed the mouse button, touched the screen or pressed a key in this frame.</summary>
    public bool WasAnythingPressed
    {
        get
        {
            return Keys.WasAnyPressed || HasPressed(FirstFinger) || furtherFingers.Exists(HasPressed);

            // The training time can begin with a press that brings the window back.
            static bool HasPressed(Finger finger) =>
                finger is { WasPressed: true, Receiver: PressReceiver.Game or PressReceiver.Window };
        }
    }

    /// <summary>Whether there was any press in this frame, even if it had no effect. See <see cref="WasAnythingPressed"/> for all others.</summary>
    bool HasAnyPress
    {
        get
        {
            var hasFurtherPress = furtherFingers.Exists(static finger => finger.WasPressed);
            return Keys.WasAnyPressed || FirstFinger.WasPressed || hasFurtherPress;
        }
    }

    /// <summary>Whether the mouse button, a finger or a key is down.</summary>
    public bool IsAnythingHeld => FirstFinger.IsDown || furtherFingers.Count > 0 || Keys.IsAnyHeld;

    /// <summary>Whether the mouse, a finger or a key is used in this frame.</summary>
    public bool HasActivity => PointerDelta != default || WheelForUI != 0 || IsAnythingHeld || WasAnythingPressed;

    /// <summary>
    /// Whether the player has done something new in this frame. Unlike <see cref="HasActivity"/>, this is false while a key or a finger is
    /// only held, and while the mouse only trembles.
    /// </summary>
    public bool HasNewActivity
    {
        get
        {
            var isKeyOrWheelUsed = Keys.WasAnyPressed || Keys.WasAnyReleased || WheelForUI != 0;
            return isKeyOrWheelUsed || HasActed(FirstFinger) || furtherFingers.Exists(HasActed);

            static bool HasActed(Finger finger) => finger.WasPressed || finger.WasReleased || finger.HasMovedOnPurpose;
        }
    }

    /// <summary>
    /// Time of the last frame with <see cref="HasNewActivity"/>, as <see cref="GameTime.RealNow"/>. Use it in code that doesn't run in each
    /// frame, such as drawing on a slow computer.
    /// </summary>
    internal double LastNewActivityTime { get; private set; }

    /// <summary>
    /// Time of the last frame with a press, or with haste (see <see cref="ReportHaste"/>). Movements don't count, because a child who
    /// paints, steers or drags something quickly has to see it move. A slow computer doesn't draw that frame, but a later one.
    /// </summary>
    internal double LastPressTime { get; private set; } = double.NegativeInfinity;

    /// <summary>
    /// Counts like a press when the window hides flashes. Call it in each frame in which the player moves large pictures quickly, unless they
    /// have to see them exactly, as in a game.
    /// </summary>
    public void ReportHaste() => LastPressTime = world.Time.RealNow;

    // ---- Reporting events, which are processed in the next frame ----

    public void MoveMouse(Vector2 to) => palmRejection.MoveMouse(to);
    public void PressMouse() => palmRejection.PressMouse();
    public void ReleaseMouse() => palmRejection.ReleaseMouse();

    /// <summary>Reports a finger that touched the display or moved on it.</summary>
    /// <param name="finger">The system's ID of the finger.</param>
    public void Touch(ulong finger, Vector2 to) => palmRejection.Touch(finger, to);

    /// <param name="finger">The system's ID of the finger.</param>
    public void Lift(ulong finger) => palmRejection.Lift(finger);

    public void Press(Key key) => Report(new WaitingEvent { Kind = EventKind.PressKey, Key = key });
    public void Release(Key key) => Report(new WaitingEvent { Kind = EventKind.ReleaseKey, Key = key });
    public void Type(string text) => Report(new WaitingEvent { Kind = EventKind.Type, Text = text });
    public void TurnWheel(float notches) => Report(new WaitingEvent { Kind = EventKind.TurnWheel, Notches = notches });

    /// <summary>Lets the next finger act as the pointer. The present one keeps what it holds, and becomes a further finger.</summary>
    internal void ReplacePointer()
    {
        furtherFingers.Add(FirstFinger);
        FirstFinger = new Finger();
        CurrentFinger = FirstFinger;
    }

    /// <summary>Releases all fingers and keys, for example when the window loses the focus or a popup opens.</summary>
    internal void ReleaseAll()
    {
        palmRejection.EndAll();
        var willAnythingBePressed = waitingEvents.Exists(static waiting => waiting.Kind is EventKind.Press or EventKind.PressKey);
        if (IsAnythingHeld || willAnythingBePressed) Report(new WaitingEvent { Kind = EventKind.ReleaseAll });
    }

    internal void ReportMove(Finger finger, Vector2 to)
    {
        if (waitingEvents is [.., { Kind: EventKind.Move } lastMove] && lastMove.Finger == finger)
        {
            if (lastMove.To == to) return;
            if (waitingEvents.Count > WaitingEventsBeforeMovesMerge) waitingEvents.RemoveAt(waitingEvents.Count - 1);
        }
        Report(new WaitingEvent { Kind = EventKind.Move, Finger = finger, To = to });
    }

    /// <param name="followsAnother">See <see cref="Finger.FollowsAnother"/>.</param>
    internal void ReportPress(Finger finger, bool followsAnother) =>
        Report(new WaitingEvent { Kind = EventKind.Press, Finger = finger, FollowsAnother = followsAnother });

    internal void ReportRelease(Finger finger) => Report(new WaitingEvent { Kind = EventKind.Release, Finger = finger });

    /// <summary>Reports that a finger that is down is only a resting hand.</summary>
    internal void ReportRestingHand(Finger hand) => Report(new WaitingEvent { Kind = EventKind.Ignore, Finger = hand });

    void Report(WaitingEvent reported) => waitingEvents.Add(reported);

    // ---- Processing events ----

    /// <summary>Begins a new frame, and processes the events that belong to it.</summary>
    internal void Advance(bool isGameCovered)
    {
        IsGameCovered = isGameCovered;
        FirstFinger.Advance();
        furtherFingers.RemoveAll(static finger => !finger.IsDown);
        foreach (var finger in furtherFingers) finger.Advance();
        Keys.Advance();
        WheelForUI = 0;
        Typed = "";
        isTyping = FocusedField is { IsDestroyed: false };
        FocusedField = null;
        IsInterrupted = false;
        StartPath();

        var processedCount = 0;
        foreach (var waiting in waitingEvents)
        {
            if (IsForNextFrame(waiting)) break;
            Process(waiting);
            processedCount++;
        }
        waitingEvents.RemoveRange(0, processedCount);
        if (HasNewActivity) LastNewActivityTime = world.Time.RealNow;
        if (HasAnyPress) LastPressTime = world.Time.RealNow;
    }

    /// <summary>Starts the <see cref="PointerPath"/> at the pointer's position.</summary>
    void StartPath()
    {
        reportedPoints.Clear();
        reportedPoints.Add(FirstFinger.Point);
    }

    /// <summary>Returns whether an event waits for the next frame, so that quick presses stay separate and typed text in order.</summary>
    bool IsForNextFrame(WaitingEvent waiting)
    {
        var finger = waiting.Finger;
        var key = waiting.Key;
        // Another press of a key that is still held changes nothing, so it needn't wait.
        var wasKeyTapped = Keys.WasPressed(key) && !Keys.IsHeld(key);
        // For example, typed text waits for the frame after the backspace key, so that the text field handles one after the other.
        var wasEditingKeyPressed = TextInput.WasEditingKeyPressed(Keys);
        return waiting.Kind switch
        {
            // A move to the same point changes nothing, so it doesn't have to hold back the events behind it.
            EventKind.Move => HasToStay(finger) && waiting.To != finger.Point,
            // No click counts in an interrupted frame.
            EventKind.Press => finger.WasPressed || IsInterrupted,
            // A frame can contain a press and a release, in either order. Only after both could this be a second release.
            EventKind.Release => finger.WasPressed && finger.WasReleased,
            // Only after the frame does the finger's gesture know what the finger holds.
            EventKind.Ignore => finger.WasPressed,
            // Each press lasts for at least one frame.
            EventKind.ReleaseAll => WasAnythingPressed,
            EventKind.PressKey => wasKeyTapped || IsInterrupted || wasEditingKeyPressed,
            EventKind.ReleaseKey => Keys.WasPressed(key) && Keys.WasReleased(key),
            EventKind.Type => wasEditingKeyPressed,
            _ => false,
        };

        // Until the frame ends, a finger stays where it was pressed or released, so that the press hits what was there.
        static bool HasToStay(Finger finger) => finger.WasPressed || finger.WasReleased;
    }

    void Process(WaitingEvent waiting)
    {
        switch (waiting.Kind)
        {
            case EventKind.Move:
                waiting.Finger.MoveTo(waiting.To);
                if (waiting.Finger == FirstFinger) reportedPoints.Add(FirstFinger.Point);
                break;
            case EventKind.Press: ProcessPress(waiting.Finger, waiting.FollowsAnother); break;
            case EventKind.Release: waiting.Finger.Lift(); break;
            case EventKind.Ignore: ProcessIgnore(waiting.Finger); break;
            case EventKind.ReleaseAll:
                foreach (var finger in Fingers) finger.Lift();
                Keys.ReleaseAll();
                IsInterrupted = true;
                break;
            case EventKind.PressKey: Keys.Press(waiting.Key); break;
            case EventKind.ReleaseKey: Keys.Release(waiting.Key); break;
            case EventKind.Type: Typed += waiting.Text; break;
            case EventKind.TurnWheel: WheelForUI += waiting.Notches; break;
        }
    }

    void ProcessPress(Finger finger, bool followsAnother)
    {
        if (finger != FirstFinger && !HasMultiTouch) return;
        finger.StartPress(world.Time.RealNow, followsAnother);
        if (finger == FirstFinger) StartPath();
        else furtherFingers.Add(finger);
    }

    /// <summary>Ends the press of a hand that only rests on the display.</summary>
    void ProcessIgnore(Finger hand)
    {
        if (hand.Gesture.HoldsNode)
        {
            hand.Lift();
            IsInterrupted = true;
            return;
        }
        // The game gets no release, because it might react to it, for example with a shot.
        hand.IsDown = false;
        furtherFingers.Remove(hand);
    }

    enum EventKind { Move, Press, Release, Ignore, ReleaseAll, PressKey, ReleaseKey, Type, TurnWheel }

    /// <summary>An event with its kind. Which of the other fields are set depends on the kind.</summary>
    struct WaitingEvent
    {
        public EventKind Kind;
        public Finger Finger;
        public bool FollowsAnother;
        public Vector2 To;
        public Key Key;
        public string Text;
        public float Notches;
    }
}
