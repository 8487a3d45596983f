namespace Whale.Vision.FlipperLens;

/// <summary>A lens flipper: a handle with two pairs of lenses. The child flips it before each new letter.</summary>
sealed class Flipper : Drawable
{
    /// <summary>Duration of a flip in the game, in seconds.</summary>
    const float FlipSeconds = 0.25f;

    /// <summary>Duration of a flip in the demo, in seconds. The demo is slow, so that children can follow it.</summary>
    const float DemoFlipSeconds = 0.7f;

    const float HandSize = 100;

    static readonly Color[] LensColors = [Theme.Blue.WithAlpha(0.55f), Theme.Coral.WithAlpha(0.55f)];

    /// <summary>Number of flips so far, including the one that is in progress.</summary>
    int flipCount;

    /// <summary>Number of flips that have been shown. During a flip, it rises from one whole number to the next.</summary>
    float shownFlips;

    /// <summary>
    /// Seconds from one flip to the next in the demo, where a hand flips the lenses. Null in the game, which calls <see cref="Turn"/>.
    /// </summary>
    public float? DemoInterval { get; init; }

    bool IsDemo => DemoInterval != null;

    public void Turn() => flipCount++;

    protected override void OnEnable()
    {
        CancelCalls(); // Otherwise, the flips of an earlier visit to the page would continue.
        if (DemoInterval is { } seconds) Every(seconds, Turn);
    }

    protected override void OnUpdate()
    {
        var flipSeconds = IsDemo ? DemoFlipSeconds : FlipSeconds;
        shownFlips = MathF.Min(flipCount, shownFlips + Time.Delta / flipSeconds);
    }

    protected override void Draw(Painter painter)
    {
        var size = Area.Size.X;
        var flipProgress = shownFlips % 1;
        var halfTurns = MathF.Floor(shownFlips) + Ease.Smooth(flipProgress);
        painter.RoundedRect(Rect.Around(Area.Center, new(size, 20)), radius: 10, Theme.Ink);
        for (var pair = 0; pair < LensColors.Length; pair++)
        {
            // The handle is a horizontal axis, with one pair of lenses above it and the other one below it. In a flip, both pairs rotate by
            // half a turn around this axis.
            var angleFromUpright = (halfTurns + pair) * MathF.PI;
            // Seen from the front, the height of a lens is 1 above the handle, 0 while the lens points towards the child, and -1 below.
            var height = MathF.Cos(angleFromUpright);
            DrawLens(painter, -0.25f, height, LensColors[pair]);
            DrawLens(painter, 0.25f, height, LensColors[pair]);
        }
        if (!IsDemo) return;
        // The hand rises and sinks once during each flip.
        var handY = MathF.Sin(flipProgress * MathF.PI) * 0.5f - 0.35f;
        painter.Draw(Demo.Hand, Rect.Around(Area.Center + new Vector2(0.5f, handY) * size, new(HandSize)));
    }

    /// <param name="x">Horizontal position, as a fraction of the flipper's size.</param>
    /// <param name="height">Height of the lens, as a fraction of its width. Negative if the lens is below the handle.</param>
    void DrawLens(Painter painter, float x, float height, Color color)
    {
        var size = Area.Size.X;
        var center = Area.Center + new Vector2(x, height * 0.24f) * size;
        var lens = Rect.Around(center, new Vector2(0.42f, 0.42f * MathF.Abs(height)) * size);
        painter.RoundedRect(lens, radius: size, color);
        painter.RoundedOutline(lens, radius: size, width: 10, Theme.Ink);
    }
}
