using System.Numerics;

namespace Whale.Kit;

/// <summary>A hand that taps something in an example, for children who can't read yet.</summary>
public static class Hand
{
    static readonly Art Pointing = Art.Icon("backhand-index-pointing-up");

    /// <summary>The tip of its finger, in shares of the picture from its middle.</summary>
    static readonly Vector2 Tip = new(-0.1f, 0.46f);

    /// <summary>Whether the hand touches at this moment of its way, which runs from 0 to 1.</summary>
    public static bool Touches(float time) => time is > 0.45f and < 0.65f;

    /// <summary>Draws the hand on its way to a point, where it taps, and back.</summary>
    public static void Tap(Painter painter, Vector2 from, Vector2 to, float time, float size)
    {
        var way = Ease.Smooth(Math.Clamp(time < 0.6f ? time / 0.4f : (1 - time) / 0.3f, 0, 1));
        var shown = Touches(time) ? size * 0.9f : size;
        painter.Draw(Pointing, Rect.Around(Vector2.Lerp(from, to, way) - Tip * shown, new(shown)));
    }
}
