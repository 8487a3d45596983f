using SkiaSharp;

namespace Whale.Kit;

/// <summary>
/// A looping animation that shows how to play, for children who can't read yet. A hand taps, holds or drags the right object.
/// </summary>
public abstract class Demo : Drawable
{
    const float SecondsBeforePress = 0.99f;
    const float SecondsAfterPress = 0.77f;

    /// <summary>Seconds that the demo's hand takes to reach its target.</summary>
    const float SecondsToTarget = 0.88f;

    /// <summary>Seconds that the demo's hand takes to leave its target.</summary>
    const float SecondsFromTarget = 0.66f;

    /// <summary>Offset from the centre of the hand's picture to the fingertip, as a fraction of the picture's size.</summary>
    static readonly Vector2 FingertipOffset = new(-0.1f, 0.46f);

    /// <summary>Seconds since the demo appeared.</summary>
    float time;

    /// <summary>A pointing hand that shows how to play.</summary>
    public static Art Hand { get; } = OutlinedHand("backhand-index-pointing-up-light");

    /// <summary>
    /// Returns the picture of a hand that is visible to both eyes on any background, even through red and blue glasses.
    /// </summary>
    internal static Art OutlinedHand(string emoji) => Art.Painted(32, 32, canvas =>
    {
        var hand = Art.Emoji(emoji);
        using var darkColor = SKColorFilter.CreateBlendMode(new(0xFF22385C), SKBlendMode.SrcIn);
        using var outline = new SKPaint { ImageFilter = SKImageFilter.CreateDilate(0.8f, 0.8f, SKImageFilter.CreateColorFilter(darkColor)) };
        // Draws a dark, slightly larger hand behind the real one.
        canvas.SaveLayer(outline);
        hand.Paint(canvas, 0, 0, 32);
        canvas.Restore();
        hand.Paint(canvas, 0, 0, 32);
    });

    /// <summary>Whether the demo also appears during a round, if the player does nothing for a few seconds.</summary>
    public virtual bool ReappearsDuringRound => true;

    /// <summary>Seconds for which the demo's hand presses its target. The default is long enough for a tap.</summary>
    protected virtual float PressSeconds => 0.44f;

    /// <summary>Number of times that the demo's hand taps its target within <see cref="PressSeconds"/>.</summary>
    protected virtual int Presses => 1;

    /// <summary>Duration of each repetition.</summary>
    float RepetitionSeconds => SecondsBeforePress + PressSeconds + SecondsAfterPress;

    /// <summary>Seconds since the current repetition began.</summary>
    float RepetitionTime => time % RepetitionSeconds;

    /// <summary>Number of finished repetitions of the demo. Use it to show something different each time.</summary>
    public int Repetition => (int)(time / RepetitionSeconds);

    // ---- Three clocks: the whole repetition, a part of it, and the press of the hand ----

    /// <summary>
    /// Rises steadily from 0 to 1 during the whole repetition, even while the demo's hand approaches and leaves. Use it for objects that
    /// never stand still.
    /// </summary>
    protected float LoopProgress => RepetitionTime / RepetitionSeconds;

    /// <summary>
    /// Rises from 0 to 1 during a part of the repetition. Returns 0 before this part and 1 after it. Use it for a step that begins and ends
    /// independently of the demo's hand.
    /// </summary>
    /// <param name="from">Start of the part, as a value of <see cref="LoopProgress"/>.</param>
    /// <param name="to">End of the part, as a value of <see cref="LoopProgress"/>.</param>
    protected float Progress(float from, float to) => Math.Clamp((LoopProgress - from) / (to - from), 0, 1);

    /// <summary>The demo's hand comes down on its target at this value of <see cref="LoopProgress"/>.</summary>
    protected float PressStart => SecondsBeforePress / RepetitionSeconds;

    /// <summary>The demo's hand lets go of its target at this value of <see cref="LoopProgress"/>.</summary>
    protected float PressEnd => (SecondsBeforePress + PressSeconds) / RepetitionSeconds;

    /// <summary>
    /// Rises from 0 to 1 while the demo's hand presses. It is 0 before the press, and stays 1 after it until the demo is repeated. Use it
    /// for everything that the hand does. To show a drag, draw the hand at <c>Vector2.Lerp(from, to, PressProgress)</c>.
    /// </summary>
    protected float PressProgress => Progress(PressStart, PressEnd);

    /// <summary>Whether the demo's hand presses its target. Between two taps, it is lifted for as long as each tap lasts.</summary>
    protected bool IsPressing
    {
        get
        {
            var phaseCount = Presses * 2 - 1; // the taps and the pauses between them
            var phase = (int)(PressProgress * phaseCount);
            return PressProgress is > 0 and < 1 && phase % 2 == 0;
        }
    }

    /// <summary>Clips the demo to its area, because the hand enters from below.</summary>
    protected override void OnCreate() => Node.GetOrAdd<ClipToBox>();

    protected override void OnEnable() => time = 0;
    protected override void OnUpdate() => time += Time.Delta;

    /// <summary>
    /// Draws the demo's hand, which enters from below, presses the target and goes back. During the press, the hand is always exactly at
    /// the target, even if the target moves.
    /// </summary>
    protected void DrawHand(Painter painter, Vector2 target) => DrawHand(painter, FingertipMovingTo(target), IsPressing);

    /// <summary>Draws a hand that drags a line from cell to cell, to demonstrate a <see cref="Chain{T}"/>.</summary>
    protected void DrawLinking(Painter painter, float cellSize, params ReadOnlySpan<Vector2> path)
    {
        var position = PressProgress * (path.Length - 1);
        var reachedCell = Math.Min((int)position, path.Length - 2);
        var fingertip = Vector2.Lerp(path[reachedCell], path[reachedCell + 1], position - reachedCell);
        if (PressProgress is > 0 and < 1) ChainLine.Draw(painter, cellSize, [.. path[..(reachedCell + 1)], fingertip]);
        DrawHand(painter, fingertip);
    }

    /// <param name="tip">Position of the fingertip.</param>
    internal static void DrawHand(Painter painter, Vector2 tip, bool isPressing)
    {
        var size = isPressing ? 126 : 140;
        var center = tip - FingertipOffset * size;
        painter.Draw(Hand, Rect.Around(center, new(size)));
    }

    /// <summary>Draws the background with ground in its lower part. All corners are rounded.</summary>
    /// <param name="groundY">Height of the ground.</param>
    protected void DrawLandscape(Painter painter, Color skyColor, Color groundColor, float groundY)
    {
        // The sky covers the upper corners of the ground, and this strip covers the lower corners of the sky.
        var strip = new Rect(new(Area.Min.X, groundY), new(Area.Max.X, groundY + Theme.Radius));
        painter.RoundedRect(new Rect(Area.Min, strip.Max + new Vector2(0, Theme.Radius)), Theme.Radius, groundColor);
        painter.RoundedRect(new Rect(strip.Min, Area.Max), Theme.Radius, skyColor);
        painter.Fill(strip, skyColor);
    }

    /// <summary>Draws a round button like those in the game. A pressed button is drawn lower.</summary>
    protected static void DrawButton(Painter painter, Vector2 at, Art icon, Color color, bool isPressed)
    {
        const float radius = 65;
        var edge = Rect.Around(at - new Vector2(0, 8), new(radius * 2));
        var face = isPressed ? edge : Rect.Around(at, new(radius * 2));
        painter.RoundedRect(edge, radius, Theme.DarkerShade(color));
        painter.RoundedRect(face, radius, color);
        painter.Draw(icon, face.Grown(-26));
    }

    /// <summary>Draws a joystick like the one in the game, and a hand on its knob.</summary>
    /// <param name="direction">Direction in which the hand pulls the knob. Its length is at most 1.</param>
    protected void DrawJoystick(Painter painter, Vector2 at, Vector2 direction)
    {
        var knobPosition = JoystickLook.Draw(painter, Rect.Around(at, new(250)), direction);
        DrawHand(painter, knobPosition);
    }

    /// <summary>Draws the same cross as <see cref="Effects.MarkWrong"/>.</summary>
    protected static void DrawCross(Painter painter, Vector2 at) => Verdict.DrawIcon(painter, at, 100, isCorrect: false);

    /// <summary>Draws the same check mark as <see cref="Effects.MarkCorrect"/>.</summary>
    protected static void DrawTick(Painter painter, Vector2 at) => Verdict.DrawIcon(painter, at, 100, isCorrect: true);

    /// <summary>Returns the current position of the demo's fingertip, which moves to the target and back.</summary>
    protected Vector2 FingertipMovingTo(Vector2 target)
    {
        var start = new Vector2(Area.Max.X - 150, Area.Min.Y - 10);
        var arrival = RepetitionTime / SecondsToTarget;
        var departure = (RepetitionSeconds - RepetitionTime) / SecondsFromTarget;
        var progress = Math.Clamp(MathF.Min(arrival, departure), 0, 1);
        return Vector2.Lerp(start, target, Ease.Smooth(progress));
    }
}
