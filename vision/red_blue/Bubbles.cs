namespace Whale.Vision.RedBlue;

/// <summary>
/// Faint bubbles all over the window. One game moves their node down endlessly, so their pattern repeats vertically.
/// </summary>
sealed class Bubbles : Drawable
{
    const int Count = 26;

    /// <summary>Height after which the pattern repeats.</summary>
    const float Period = 20;

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        for (var i = 0; i < Count; i++)
        {
            // Multiples of these fractions look random, but spread the bubbles evenly.
            var size = 0.25f + (i * 0.45f) % 0.5f;
            var fractionX = i * 0.618f % 1;
            var fractionY = i * 0.367f % 1;
            var x = window.Min.X + fractionX * window.Size.X;
            var patternY = fractionY * Period;
            // The bubble is repeated every `Period` units, above and below `patternY`. Finds the lowest repetition in the window.
            var invisibleY = window.Min.Y - size;
            var periodsToInvisibleY = (invisibleY - patternY) / Period;
            var lowestVisibleY = patternY + MathF.Ceiling(periodsToInvisibleY) * Period;
            for (var y = lowestVisibleY; y < window.Max.Y + size; y += Period)
            {
                var bubble = Rect.Around(new Vector2(x, y), new(size));
                painter.RoundedOutline(bubble, radius: size / 2, width: 0.05f, Theme.White.WithAlpha(0.1f));
            }
        }
    }
}
