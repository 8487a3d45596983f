namespace Whale.Engine;

/// <summary>A touch on the display, or the mouse.</summary>
public sealed class Finger
{
    Vector2 previousPoint;

    /// <param name="callsAncestors">
    /// Whether a hook that the touched node lacks is called on its nearest ancestor that has it. This is only true for the mouse and the
    /// first finger. For all others, <see cref="Pointer"/> chooses the node whose hooks are called.
    /// </param>
    internal Finger(bool callsAncestors) => Gesture = new Gesture(callsAncestors);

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
    /// Calls the hooks of what this finger touches. For the mouse and the first finger, these are only UI elements, because
    /// <see cref="Pointer"/> has a separate gesture for the objects of the world.
    /// </summary>
    internal Gesture Gesture { get; }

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
        if (!IsDown) return;
        IsDown = false;
        WasReleased = true;
    }
}
