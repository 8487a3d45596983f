namespace Whale.Kit;

/// <summary>
/// A check mark or a cross that appears on an object for a moment. It is white on a dark colour, so that both eyes see it through the red
/// and blue glasses.
/// </summary>
sealed class Verdict : Drawable
{
    /// <summary>Seconds for which a check mark or cross is usually shown.</summary>
    public const float UsualSeconds = 0.9f;

    const float FadeInSeconds = 0.15f;
    const float FadeOutSeconds = 0.25f;

    /// <summary>Largest distance by which a wrongly chosen object shakes to each side, as a fraction of its width.</summary>
    const float ShakeFraction = 0.08f;

    const float ShakesPerSecond = 3;
    const float ShakeSeconds = 2 / ShakesPerSecond;

    // Diameter of the check mark or cross, in screen points. It is small on a small object, so that it doesn't cover the neighbours.
    const float MinDiameter = 84;
    const float MaxDiameter = 132;

    /// <summary>
    /// Scale at which the check mark or cross appears. If a mistake ends the round, the result page shows a screenshot of this moment, and
    /// a large cross is easy to see there.
    /// </summary>
    const float InitialScale = 1.3f;

    static readonly Color DarkGreen = Color.Hex("#1F7A3D");

    float age;

    /// <summary>Offset from the centre of the object to its upper edge, on which the check mark or cross appears.</summary>
    Vector2 offsetToTop;

    /// <summary>Current horizontal offset of the object while it shakes.</summary>
    float shakeOffset;

    /// <summary>Largest horizontal offset while a wrongly chosen object shakes.</summary>
    float maxShakeOffset;

    public required Node Target { get; init; }
    public required bool IsCorrect { get; init; }
    public required float Seconds { get; init; }

    protected override void OnCreate()
    {
        var area = VisibleArea.OnCanvas(Target);
        Size = new(Math.Clamp(area.Size.Y * 0.6f, MinDiameter, MaxDiameter));
        offsetToTop = new(0, area.Max.Y - Canvas.PositionOf(Target).Y);
        maxShakeOffset = IsCorrect ? 0 : VisibleArea.Of(Target).Size.X * ShakeFraction;
        FollowTarget();
    }

    protected override void OnUpdate()
    {
        age += Time.RealDelta;
        if (Target)
        {
            ShakeTarget();
            if (Target.IsActiveInTree) FollowTarget();
        }
        // Comes last, because ShakeTarget has to put the object back in its place first.
        if (age > Seconds) Node.Destroy();
    }

    /// <summary>Shakes a wrongly chosen object, as one shakes one's head. The movement gets weaker until it ends.</summary>
    void ShakeTarget()
    {
        var secondsUntilStill = MathF.Min(ShakeSeconds, Seconds); // The icon must not disappear earlier.
        var strength = MathF.Max(0, 1 - age / secondsUntilStill);
        var newOffset = maxShakeOffset * strength * MathF.Sin(age * ShakesPerSecond * MathF.Tau);
        // Other effects may move the object at the same time, so this adds only the difference.
        Target.EffectOffset += new Vector2(newOffset - shakeOffset, 0);
        shakeOffset = newOffset;
    }

    void FollowTarget()
    {
        var farthest = Screen.Size / 2 - Size / 2;
        Node.LocalPosition2D = Vector2.Clamp(Canvas.PositionOf(Target) + offsetToTop, -farthest, farthest);
    }

    protected override void Draw(Painter painter)
    {
        var appearance = Ease.Out(MathF.Min(1, age / FadeInSeconds));
        var disappearance = Math.Clamp((Seconds - age) / FadeOutSeconds, 0, 1);
        var scale = float.Lerp(InitialScale, 1, appearance) * disappearance;
        DrawIcon(painter, default, Size.X * scale, IsCorrect);
    }

    public static void DrawIcon(Painter painter, Vector2 at, float size, bool isCorrect)
    {
        painter.Circle(at, size, Theme.White);
        painter.Circle(at, size * 0.88f, isCorrect ? DarkGreen : Theme.Ink);
        painter.Draw(isCorrect ? Icons.Check : Icons.Cross, Rect.Around(at, new(size)).Grown(-size * 0.16f));
    }
}
