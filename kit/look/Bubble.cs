using SkiaSharp;

namespace Whale.Kit;

/// <summary>Shows that a thing is a present: help that is caught, or shot open.</summary>
public static class Bubble
{
    /// <param name="fraction">How much of the bubble's width the thing takes.</param>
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
