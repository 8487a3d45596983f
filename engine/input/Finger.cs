namespace Whale.Engine;

/// <summary>A touch on the display, or the mouse.</summary>
public sealed class Finger
{
    /// <summary>Some mice tremble by up to this many screen points, for example on a shiny table.</summary>
    const float MaxTremor = 10;

    Vector2 previousPoint;

    /// <summary>Position of the finger when it last moved on purpose.</summary>
    Vector2 intendedPoint;

    internal Finger() => Gesture = new Gesture(this);

    /// <summary>Position on the screen, in points from the bottom left.</summary>
    public Vector2 Point { get; private set; }

    public bool IsDown { get; internal set; }

    /// <summary>Whether the finger came down in this frame.</summary>
    public bool WasPressed { get; private set; }

    /// <summary>Time at which the finger last came down, as <see cref="GameTime.RealNow"/>.</summary>
    internal double PressTime { get; private set; }

    /// <summary>Whether the finger came down just after another one that is still down. Both probably belong to the same hand.</summary>
    internal bool FollowsAnother { get; private set; }

    /// <summary>The part of the app that reacts to the current press.</summary>
    internal PressReceiver Receiver { get; set; }

    /// <summary>Whether the game reacts to the current press.</summary>
    internal bool IsForGame => Receiver == PressReceiver.Game;

    /// <summary>Whether the finger was lifted in this frame.</summary>
    internal bool WasReleased { get; private set; }

    /// <summary>Whether the finger has moved in this frame by more than a trembling mouse.</summary>
    internal bool HasMovedOnPurpose { get; private set; }

    /// <summary>Whether a part of the UI lies under the finger.</summary>
    public bool IsOverUI { get; private set; }

    /// <summary>
    /// The UI element under the finger, or null. If the press destroys the element, <see cref="IsOverUI"/> stays true in this frame.
    /// </summary>
    internal Node? Element
    {
        get;
        set
        {
            field = value;
            IsOverUI = value;
        }
    }

    /// <summary>Movement since the last frame, or since the finger came down.</summary>
    internal Vector2 Delta => Point - previousPoint;

    /// <summary>Calls the pointer hooks of the nodes that <see cref="PointerEvents"/> finds under this finger.</summary>
    internal Gesture Gesture { get; }

    /// <summary>Begins a new frame.</summary>
    internal void Advance()
    {
        previousPoint = Point;
        HasMovedOnPurpose = false;
        WasPressed = false;
        WasReleased = false;
    }

    internal void MoveTo(Vector2 point)
    {
        Point = point;
        if (Vector2.Distance(point, intendedPoint) <= MaxTremor) return;
        intendedPoint = point;
        HasMovedOnPurpose = true;
    }

    internal void StartPress(double now, bool followsAnother)
    {
        previousPoint = Point;
        PressTime = now;
        FollowsAnother = followsAnother;
        Receiver = PressReceiver.Game; // The press rules may change this later in the frame.
        IsDown = true;
        WasPressed = true;
    }

    internal void Lift()
    {
        if (!IsDown) return;
        IsDown = false;
        WasReleased = true;
    }
}
