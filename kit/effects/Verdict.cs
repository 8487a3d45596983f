namespace Whale.Kit;

/// <summary>
/// A check mark or a cross that appears on an object for a moment. It is white on a dark colour, so that both eyes see it through the red
/// and blue glasses.
/// </summary>
sealed class Verdict : Drawable
{
    /// <summary>Seconds for which a check mark or cross is usually shown.</summary>
    public const float UsualSeconds = 0.9f;

    const float FadeIn = 0.15f, FadeOut = 0.25f;

    /// <summary>Largest distance by which a wrongly chosen object shakes to each side, as a fraction of its width.</summary>
    const float ShakeWidth = 0.08f;

    const float ShakesPerSecond = 3;
    const float ShakeSeconds = 2 / ShakesPerSecond;

    /// <summary>
    /// Smallest and largest diameter of the check mark or cross, in screen points. It is small on a small object, so that it doesn't cover
    /// the neighbours.
    /// </summary>
    const float Smallest = 84, Largest = 132;

    /// <summary>
    /// Scale at which the check mark or cross appears. It is large, so that the mark is easy to see in the screenshot on the result page.
    /// </summary>
    const float InitialSize = 1.3f;

    static readonly Color Leaf = Color.Hex("#1F7A3D");

    float age;

    /// <summary>Offset of the check mark or cross from the centre of the object.</summary>
    Vector2 offset;

    /// <summary>Current horizontal offset of the object while it shakes.</summary>
    float shakeOffset;

    /// <summary>Largest horizontal offset while a wrongly chosen object shakes.</summary>
    float longestShake;

    public required Node Target { get; init; }
    public required bool IsCorrect { get; init; }
    public required float Seconds { get; init; }

    protected override void OnCreate()
    {
        var area = VisibleArea.OfUI(Target);
        Size = new(Math.Clamp(area.Size.Y * 0.6f, Smallest, Largest));
        offset = new(0, area.Max.Y - Canvas.PositionOf(Target).Y);
        longestShake = IsCorrect ? 0 : VisibleArea.Of(Target).Size.X * ShakeWidth;
        Follow();
    }

    protected override void OnUpdate()
    {
        age += Time.RealDelta;
        if (age > Seconds) Node.Destroy();
        if (!Target) return;
        ShakeHead();
        if (Target.IsActiveInTree) Follow();
    }

    void ShakeHead()
    {
        var next = longestShake * MathF.Max(0, 1 - age / MathF.Min(ShakeSeconds, Seconds)) * MathF.Sin(age * ShakesPerSecond * MathF.Tau);
        Target.EffectOffset += new Vector2(next - shakeOffset, 0);
        shakeOffset = next;
    }

    void Follow()
    {
        var room = Screen.Size / 2 - Size / 2;
        Node.LocalPosition2D = Vector2.Clamp(Canvas.PositionOf(Target) + offset, -room, room);
    }

    protected override void Draw(Painter painter)
    {
        var shown = float.Lerp(InitialSize, 1, Ease.Out(MathF.Min(1, age / FadeIn))) * Math.Clamp((Seconds - age) / FadeOut, 0, 1);
        DrawIcon(painter, default, Size.X * shown, IsCorrect);
    }

    public static void DrawIcon(Painter painter, Vector2 at, float size, bool isCorrect)
    {
        painter.Circle(at, size, Theme.White);
        painter.Circle(at, size * 0.88f, isCorrect ? Leaf : Theme.Ink);
        painter.Draw(isCorrect ? Icons.Check : Icons.Cross, Rect.Around(at, new(size)).Grown(-size * 0.16f));
    }
}
