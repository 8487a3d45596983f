using System.Diagnostics.CodeAnalysis;

namespace Whale.Engine;

/// <summary>A finger on the touchscreen, or a hand that only rests there.</summary>
sealed class ScreenTouch(Vector2 point, double time)
{
    /// <summary>A finger moves on when it has moved by more than this many screen points. Until then, it only trembles.</summary>
    const float MinDistance = 40;

    /// <summary>A finger that has moved or pressed something may rest if it then stays in its place for this many seconds.</summary>
    const float RestSeconds = 3;

    /// <summary>
    /// A finger that drags something gives way only after this many seconds in its place, because the child may be thinking. It does give
    /// way, because the system sometimes never reports that a finger was lifted.
    /// </summary>
    const float MaxThinkSeconds = 10;

    bool hasMoved;

    /// <summary>The finger that acts in the game for this touch, or null while the touch doesn't count.</summary>
    public Finger? Finger { get; set; }

    /// <summary>Whether the touch has ended for the game, for example because a popup has opened. The finger may still be down.</summary>
    public bool HasEnded { get; private set; }

    public double StartTime { get; } = time;

    /// <summary>Point at which the touch began, or to which it last moved on.</summary>
    public Vector2 Point { get; private set; } = point;

    /// <summary>Time at which the touch arrived at its <see cref="Point"/>.</summary>
    public double Time { get; private set; } = time;

    public bool IsFarFrom(Vector2 point) => Vector2.Distance(Point, point) > MinDistance;

    public void MoveTo(Vector2 point, double time, bool isAlongEdge)
    {
        Point = point;
        Time = time;
        // A resting hand may slide along the edge.
        if (!isAlongEdge) hasMoved = true;
    }

    public void End()
    {
        Finger = null;
        HasEnded = true;
    }

    /// <summary>Returns whether this may be a hand that only rests on the display. It then has to give way to the next finger.</summary>
    [MemberNotNullWhen(true, nameof(Finger))]
    public bool MayRest(double now)
    {
        // Two thumbs may come down at the same time.
        var isNew = Time == now;
        if (Finger == null || isNew) return false;

        // A child may steer with a button for long.
        if (Finger.Gesture.HoldsActiveControl) return false;

        var holdsNode = Finger.Gesture.HoldsNode;
        var isDragging = holdsNode && hasMoved;
        if (isDragging) return now - Time >= MaxThinkSeconds;

        var hasDoneNothing = !holdsNode && !hasMoved;
        return hasDoneNothing || HasStayedLong(now);
    }

    /// <summary>Returns whether the touch has been in its place for so long that it may rest there, whatever it did before.</summary>
    public bool HasStayedLong(double now) => now - Time > RestSeconds;
}
