using SkiaSharp;

namespace Whale.Kit;

/// <summary>Draws bubbles around pictures. A bubble marks a gift that the player can catch or shoot open.</summary>
public static class Bubble
{
    /// <param name="widthFraction">Width of the picture, as a fraction of the bubble's width.</param>
    public static Art InBubble(this Art art, Color color, float widthFraction = 0.56f) => Art.Painted(100, 100, canvas =>
    {
        using var edge = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var inside = new SKPaint { ColorF = new(color.R, color.G, color.B, color.A), IsAntialias = true };
        canvas.DrawCircle(50, 50, 49, edge);
        canvas.DrawCircle(50, 50, 43, inside);
        var width = widthFraction * 100;
        var height = width * art.Size.Y / art.Size.X;
        art.Paint(canvas, 50 - width / 2, 50 - height / 2, width);
    });
}
