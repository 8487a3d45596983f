namespace Whale.Kit;

/// <summary>
/// A tick or a cross at the upper edge of a thing, which it follows for a moment. Its shape tells which, and both eyes see it, through
/// red and blue glasses too: it is white on what is dark to either.
/// </summary>
sealed class Verdict : Drawable
{
    const float Seconds = 0.9f, FadeIn = 0.15f, FadeOut = 0.25f;

    /// <summary>Distance by which a refused object moves to each side, as a fraction of its width.</summary>
    const float ShakeWidth = 0.08f;

    const float ShakesPerSecond = 3;
    const float ShakeSeconds = 2 / ShakesPerSecond;

    /// <summary>Of its disc, in points of the screen. On small things it is small, so that their neighbours are still seen.</summary>
    const float Smallest = 84, Largest = 132;

    /// <summary>It is large from the beginning, so that the picture of how a round ended shows it too.</summary>
    const float InitialSize = 1.3f;

    static readonly Color Leaf = Color.Hex("#1F7A3D");

    float age;

    /// <summary>From the middle of the thing.</summary>
    Vector2 above;

    /// <summary>Offset to the right that the shaking gives the object now.</summary>
    float aside;

    /// <summary>Largest offset while the object shakes. It is 0 under a tick.</summary>
    float farthest;

    public required Node Target { get; init; }
    public required bool IsYes { get; init; }

    protected override void OnCreate()
    {
        var area = VisibleArea.OfUI(Target);
        Size = new(Math.Clamp(area.Size.Y * 0.6f, Smallest, Largest));
        above = new(0, area.Max.Y - Canvas.PositionOf(Target).Y);
        farthest = IsYes ? 0 : VisibleArea.Of(Target).Size.X * ShakeWidth;
        Follow();
    }

    protected override void OnUpdate()
    {
        age += Time.RealDelta;
        if (age > Seconds) Node.Destroy();
        if (!Target) return;
        ShakeHead();
        if (Target.IsShown) Follow();
    }

    void ShakeHead()
    {
        var next = farthest * MathF.Max(0, 1 - age / ShakeSeconds) * MathF.Sin(age * ShakesPerSecond * MathF.Tau);
        Target.EffectOffset += new Vector2(next - aside, 0);
        aside = next;
    }

    void Follow()
    {
        var room = Screen.Size / 2 - Size / 2;
        Node.LocalPosition2D = Vector2.Clamp(Canvas.PositionOf(Target) + above, -room, room);
    }

    protected override void Draw(Painter painter)
    {
        var shown = float.Lerp(InitialSize, 1, Ease.Out(MathF.Min(1, age / FadeIn))) * Math.Clamp((Seconds - age) / FadeOut, 0, 1);
        DrawSign(painter, default, Size.X * shown, IsYes);
    }

    public static void DrawSign(Painter painter, Vector2 at, float size, bool isYes)
    {
        painter.Circle(at, size, Theme.White);
        painter.Circle(at, size * 0.88f, isYes ? Leaf : Theme.Ink);
        painter.Draw(isYes ? Signs.Check : Signs.Cross, Rect.Around(at, new(size)).Grown(-size * 0.16f));
    }
}
