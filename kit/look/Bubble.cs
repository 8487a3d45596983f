using SkiaSharp;

namespace Whale.Kit;

/// <summary>Draws bubbles around pictures. A bubble marks a gift that the player can catch or shoot open.</summary>
public static class Bubble
{
    /// <param name="fraction">Width of the picture, as a fraction of the bubble's width.</param>
    public static Art InBubble(this Art art, Color color, float fraction = 0.56f) => Art.Draw(100, 100, canvas =>
    {
        using var disc = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.DrawCircle(50, 50, 49, disc);
        disc.ColorF = new(color.R, color.G, color.B, color.A);
        canvas.DrawCircle(50, 50, 43, disc);
        var size = new Vector2(1, art.Size.Y / art.Size.X) * fraction * 100;
        art.Paint(canvas, 50 - size.X / 2, 50 - size.Y / 2, size.X);
    });
}
