namespace Whale.Engine;

/// <summary>A touch on the display, or the mouse.</summary>
public sealed class Finger
{
    Vector2 previousPoint;

    /// <param name="eventsBubble">
    /// Whether an event that the touched node doesn't handle goes to its nearest ancestor that does. This is false for further fingers,
    /// because <see cref="Pointer"/> itself finds the node that handles them.
    /// </param>
    internal Finger(bool eventsBubble) => UIGesture = new Gesture(bubbles: eventsBubble);

    /// <summary>Position on the screen, in points from the bottom left.</summary>
    public Vector2 Point { get; private set; }

    public bool IsDown { get; private set; }

    /// <summary>Whether the finger came down in this frame.</summary>
    public bool WasPressed { get; private set; }

    /// <summary>Whether the finger was lifted in this frame.</summary>
    internal bool WasReleased { get; private set; }

    /// <summary>Whether a part of the UI lies under the finger.</summary>
    public bool IsOverUI { get; internal set; }

    /// <summary>Movement since the last frame, or since the finger came down.</summary>
    internal Vector2 Delta => Point - previousPoint;

    /// <summary>
    /// Calls the hooks of the UI elements that this finger touches. For a further finger, it also calls those of objects in the world. For
    /// the mouse and the first finger, <see cref="Pointer"/> has a separate gesture for the world.
    /// </summary>
    internal Gesture UIGesture { get; }

    /// <summary>Begins a new frame.</summary>
    internal void Advance()
    {
        previousPoint = Point;
        WasPressed = false;
        WasReleased = false;
    }

    internal void MoveTo(Vector2 point) => Point = point;

    internal void Press()
    {
        previousPoint = Point;
        IsDown = true;
        WasPressed = true;
    }

    internal void Lift()
    {
        WasReleased |= IsDown;
        IsDown = false;
    }
}
