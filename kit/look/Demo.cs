using SkiaSharp;

namespace Whale.Kit;

/// <summary>
/// Demonstrates again and again how to play, for children who can't read yet. It shows some objects of the game, and a hand that taps,
/// holds or drags the right one.
/// </summary>
public abstract class Demo : Drawable
{
    const float BeforePress = 0.99f;
    const float AfterPress = 0.77f;

    /// <summary>Seconds that the hand needs to reach the target. It then rests until the press.</summary>
    const float ReachIn = 0.88f;
    const float ReachOut = 0.66f;

    /// <summary>Offset from the middle of the hand to its fingertip, as a fraction of the hand's size.</summary>
    static readonly Vector2 Tip = new(-0.1f, 0.46f);

    float time;

    /// <summary>
    /// The hand of all demos. Both eyes see it on any background, even through red and blue glasses, where a yellow hand would look black.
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

    /// <summary>Whether the demo appears again if the player does nothing for some seconds of a round.</summary>
    public virtual bool ComesBack => true;

    /// <summary>Seconds for which the finger presses. The default is a tap.</summary>
    protected virtual float PressSeconds => 0.44f;

    /// <summary>Number of taps within <see cref="PressSeconds"/>.</summary>
    protected virtual int Presses => 1;

    float Seconds => BeforePress + PressSeconds + AfterPress;

    /// <summary>Number of finished repetitions, so that each repetition can show something else.</summary>
    public int Round => (int)(time / Seconds);

    /// <summary>Progress of the current repetition, from 0 to 1.</summary>
    protected float Moment => time % Seconds / Seconds;

    /// <summary>Returns the progress between two moments of the repetition, from 0 to 1.</summary>
    protected float Progress(float from, float to) => Math.Clamp((Moment - from) / (to - from), 0, 1);

    protected bool IsTapping => PressProgress is > 0 and < 1 && (int)(PressProgress * (Presses * 2 - 1)) % 2 == 0;

    /// <summary>Progress of the press, from 0 to 1. Draw the hand at <c>Vector2.Lerp(from, to, PressProgress)</c> to show a drag.</summary>
    protected float PressProgress => Math.Clamp((time % Seconds - BeforePress) / PressSeconds, 0, 1);

    /// <summary>Clips the demo, because the hand comes from below its lower edge.</summary>
    protected override void OnCreate() => Node.GetOrAdd<Clip>();

    protected override void OnEnable() => time = 0;
    protected override void OnUpdate() => time += Time.Delta;

    /// <summary>Draws the hand, which comes from below, presses a point and goes back.</summary>
    protected void DrawHand(Painter painter, Vector2 target) => DrawHand(painter, Finger(target), IsTapping);

    /// <summary>Draws the hand and the line while it links some cells, as the child does in a <see cref="Chain{T}"/>.</summary>
    protected void DrawLinking(Painter painter, float cellSize, params ReadOnlySpan<Vector2> path)
    {
        var gone = PressProgress * (path.Length - 1);
        var last = Math.Min((int)gone, path.Length - 2);
        var finger = Vector2.Lerp(path[last], path[last + 1], gone - last);
        if (PressProgress is > 0 and < 1) ChainLine.Draw(painter, cellSize, [.. path[..(last + 1)], finger]);
        DrawHand(painter, finger);
    }

    /// <param name="tip">Position of the fingertip.</param>
    internal static void DrawHand(Painter painter, Vector2 tip, bool isTapping)
    {
        var size = isTapping ? 126 : 140;
        painter.Draw(Hand, Rect.Around(tip - Tip * size, new(size)));
    }

    /// <summary>Draws a round button as it looks in the game. It is lower while it is pressed.</summary>
    protected static void DrawButton(Painter painter, Vector2 at, Art sign, Color color, bool isPressed)
    {
        const float radius = 65;
        var low = Rect.Around(at - new Vector2(0, 8), new(radius * 2));
        var top = isPressed ? low : Rect.Around(at, new(radius * 2));
        painter.RoundedRect(low, radius, Theme.Edge(color));
        painter.RoundedRect(top, radius, color);
        painter.Draw(sign, top.Grown(-26));
    }

    /// <summary>Draws a joystick as it looks in the game, with the hand on its knob.</summary>
    /// <param name="direction">Direction in which the hand pulls the knob, at most 1 long.</param>
    protected void DrawJoystick(Painter painter, Vector2 at, Vector2 direction) =>
        DrawHand(painter, JoystickLook.Draw(painter, Rect.Around(at, new(250)), direction));

    /// <summary>Draws the cross with which <see cref="Effects.Refuse"/> rejects a wrong choice.</summary>
    protected static void DrawCross(Painter painter, Vector2 at) => Verdict.DrawSign(painter, at, 100, isYes: false);

    /// <summary>Draws the tick with which <see cref="Effects.Accept"/> confirms a right choice.</summary>
    protected static void DrawTick(Painter painter, Vector2 at) => Verdict.DrawSign(painter, at, 100, isYes: true);

    /// <summary>Returns the position of the fingertip on its way to a point and back.</summary>
    protected Vector2 Finger(Vector2 target)
    {
        var now = time % Seconds;
        var progress = Ease.Smooth(Math.Clamp(MathF.Min(now / ReachIn, (Seconds - now) / ReachOut), 0, 1));
        return Vector2.Lerp(new(Area.Max.X - 150, Area.Min.Y - 10), target, progress);
    }
}
