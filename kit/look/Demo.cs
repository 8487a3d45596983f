using SkiaSharp;

namespace Whale.Kit;

/// <summary>
/// Shows in small, again and again, what to do, for children who can't read yet: things as they will be in the game, and a hand
/// that taps the right one, holds it down or drags it.
/// </summary>
public abstract class Demo : Drawable
{
    const float BeforePress = 0.99f;
    const float AfterPress = 0.77f;

    /// <summary>On its way in and out. It rests a little before and after the press.</summary>
    const float ReachIn = 0.88f;
    const float ReachOut = 0.66f;

    /// <summary>From the middle of the hand to the tip of its finger, in sizes of the hand.</summary>
    static readonly Vector2 Tip = new(-0.1f, 0.46f);

    float time;

    /// <summary>
    /// The hand of all examples. Either eye sees it on any ground, through red and blue glasses too, where a yellow one would be black.
    /// </summary>
    public static Art Hand { get; } = Art.Draw(32, 32, canvas =>
    {
        var hand = Art.Icon("backhand-index-pointing-up-light");
        using var ink = SKColorFilter.CreateBlendMode(new(0xFF22385C), SKBlendMode.SrcIn);
        using var rim = new SKPaint { ImageFilter = SKImageFilter.CreateDilate(0.8f, 0.8f, SKImageFilter.CreateColorFilter(ink)) };
        canvas.SaveLayer(rim);
        hand.Paint(canvas, 0, 0, 32);
        canvas.Restore();
        hand.Paint(canvas, 0, 0, 32);
    });

    /// <summary>Whether who does nothing for some seconds of a round sees it again.</summary>
    public virtual bool ComesBack => true;

    /// <summary>How long the finger presses: a tap, unless it holds or drags something.</summary>
    protected virtual float PressSeconds => 0.44f;

    /// <summary>How often it presses in that time.</summary>
    protected virtual int Presses => 1;

    float Seconds => BeforePress + PressSeconds + AfterPress;

    /// <summary>Counts the taps, so that each can be another one.</summary>
    public int Round => (int)(time / Seconds);

    /// <summary>How much of the round is over, from 0 to 1.</summary>
    protected float Moment => time % Seconds / Seconds;

    /// <summary>How much of the time between two moments is over, from 0 to 1.</summary>
    protected float Progress(float from, float to) => Math.Clamp((Moment - from) / (to - from), 0, 1);

    protected bool IsTapping => PressProgress is > 0 and < 1 && (int)(PressProgress * (Presses * 2 - 1)) % 2 == 0;

    /// <summary>
    /// How much of the press is over, from 0 to 1. A hand at <c>Vector2.Lerp(from, to, PressProgress)</c> drags.
    /// </summary>
    protected float PressProgress => Math.Clamp((time % Seconds - BeforePress) / PressSeconds, 0, 1);

    /// <summary>The hand reaches in from below and covers nothing beside the example.</summary>
    protected override void OnCreate() => Node.GetOrAdd<Clip>();

    protected override void OnEnable() => time = 0;
    protected override void OnUpdate() => time += Time.Delta;

    /// <summary>The hand comes from below, presses a point and goes back.</summary>
    protected void DrawHand(Painter painter, Vector2 target) => DrawHand(painter, Finger(target), IsTapping);

    /// <summary>The hand draws through some cells as the child does in a <see cref="Chain{T}"/>.</summary>
    protected void DrawLinking(Painter painter, float cellSize, params ReadOnlySpan<Vector2> path)
    {
        var gone = PressProgress * (path.Length - 1);
        var last = Math.Min((int)gone, path.Length - 2);
        var finger = Vector2.Lerp(path[last], path[last + 1], gone - last);
        if (PressProgress is > 0 and < 1) ChainLine.Draw(painter, cellSize, [.. path[..(last + 1)], finger]);
        DrawHand(painter, finger);
    }

    /// <param name="tip">Where the tip of its finger is.</param>
    internal static void DrawHand(Painter painter, Vector2 tip, bool isTapping)
    {
        var size = isTapping ? 126 : 140;
        painter.Draw(Hand, Rect.Around(tip - Tip * size, new(size)));
    }

    /// <summary>A round button as the game has it. It sinks under the finger.</summary>
    protected static void DrawButton(Painter painter, Vector2 at, Art sign, Color color, bool isPressed)
    {
        const float radius = 65;
        var low = Rect.Around(at - new Vector2(0, 8), new(radius * 2));
        var top = isPressed ? low : Rect.Around(at, new(radius * 2));
        painter.RoundedRect(low, radius, Theme.Edge(color));
        painter.RoundedRect(top, radius, color);
        painter.Draw(sign, top.Grown(-26));
    }

    /// <summary>Draws a joystick as the game has it, and the hand on its knob.</summary>
    /// <param name="direction">Direction in which the hand pulls the knob, at most 1 long.</param>
    protected void DrawJoystick(Painter painter, Vector2 at, Vector2 direction) =>
        DrawHand(painter, JoystickLook.Draw(painter, Rect.Around(at, new(250)), direction));

    /// <summary>The sign for "not like this", as <see cref="Effects.Refuse"/> shows it in play.</summary>
    protected static void DrawCross(Painter painter, Vector2 at) => Verdict.DrawSign(painter, at, 100, isYes: false);

    /// <summary>The tick that a right answer gets in play.</summary>
    protected static void DrawTick(Painter painter, Vector2 at) => Verdict.DrawSign(painter, at, 100, isYes: true);

    /// <summary>Where the tip of the finger is on its way to a point and back.</summary>
    protected Vector2 Finger(Vector2 target)
    {
        var now = time % Seconds;
        var progress = Ease.Smooth(Math.Clamp(MathF.Min(now / ReachIn, (Seconds - now) / ReachOut), 0, 1));
        return Vector2.Lerp(new(Area.Max.X - 150, Area.Min.Y - 10), target, progress);
    }
}
