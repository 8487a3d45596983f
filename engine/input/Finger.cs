namespace Whale.Engine;

/// <summary>A touch on the display, or the mouse.</summary>
public sealed class Finger
{
    Vector2 before;

    /// <param name="isPointer">True for the mouse and for the first finger. False for any further finger.</param>
    internal Finger(bool isPointer) => UIGesture = new Gesture(isPointer);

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
    internal Vector2 Delta => Point - before;

    internal Gesture UIGesture { get; }

    internal void Advance() => (before, WasPressed, WasReleased) = (Point, false, false);

    internal void MoveTo(Vector2 point) => Point = point;

    internal void Press() => (before, IsDown, WasPressed) = (Point, true, true);

    internal void Lift()
    {
        WasReleased |= IsDown;
        IsDown = false;
    }
}
