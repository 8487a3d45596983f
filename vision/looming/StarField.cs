namespace Whale.Vision.Looming;

/// <summary>
/// Faint stars that both eyes see. They reach beyond the edges of the window, because <see cref="YcBackgroundShaker"/> shakes them.
/// </summary>
sealed class StarField : Drawable
{
    const int StarCount = 90;
    const float Margin = 40;

    protected override void Draw(Painter painter)
    {
        var sky = painter.Window.Grown(Margin);
        for (var i = 0; i < StarCount; i++)
        {
            // Multiples of these fractions look random, but spread the stars evenly.
            var fraction = new Vector2(i * 0.618f % 1, i * 0.367f % 1);
            var position = sky.Min + fraction * sky.Size;
            var size = 4 + i % 4 * 2; // 4, 6, 8 or 10
            var alpha = 0.08f + i % 3 * 0.03f; // 0.08, 0.11 or 0.14
            painter.Circle(position, size, Theme.White.WithAlpha(alpha));
        }
    }
}
